/*
 * Checks the handbook's model without its window: which milestone is next, what a claim adds to
 * devils in battle, when the badge shines and what outlasts a new login. Play prepares the role
 * and keeps its roleId, which Give needs to hand out items on the server later. Claim and Give
 * return before the game knows the result, so the tests wait for a change in the model after them.
 */
using LocalServer.Devils;

namespace GameTests.Equipment;

/// <summary>What the handbook notes, pays and gives, in a game on a real server.</summary>
public sealed class HandbookModelTests : PlayedTest
{
    private const int Health = 1;
    private const int Priests = 4;

    private ulong roleId;

    private static HandbookModel Book => HotFixMode.GameModel.GetModel<HandbookModel>();

    private static CompoundModel Merging => HotFixMode.GameModel.GetModel<CompoundModel>();

    [Fact]
    public void A_claimed_milestone_pays_once_and_strengthens_whoever_is_in_battle()
    {
        Play(104001, 104003, 104003);
        Merging.SendAddPos(1, 1, isDragBattleHero: false);
        playing.Game.WaitUntil(static () => Merging.battleHero.Count == 1, "she fights");
        // Three devils were prepared, but 104003 twice, so the book counts two. Nothing is claimed
        // yet, hence no current milestone and 4001 as the next.
        Assert.Equal((2, 2, 4001, null), (Book.heroids.Count, Book.Count(Priests), Book.GetNext(Priests)!.identification, Book.GetNow(Priests)));

        // The second click comes before the answer.
        Claim(4001);
        Claim(4001);
        playing.Game.WaitUntil(static () => OfBook(1) == 100, "the bonus is there");
        // Two claims of 4001 moved the book on by one milestone only, and the devil with guid 2,
        // who is not in battle, has no bonus.
        Assert.Equal((4002, 4001, 0d), (Book.GetNext(Priests)!.identification, Book.GetNow(Priests)!.identification, OfBook(2)));
        playing.Game.WaitForView("RewardPopView");
        HotFixMode.UI.RemoveUI<RewardPopView>(isDestroy: true);

        // A later milestone sets the bonus anew, also for somebody who comes from the board; whoever leaves loses it.
        Claim(4002);
        playing.Game.WaitUntil(static () => OfBook(1) == 200, "the bonus has grown");
        Merging.SendAddPos(2, 1, isDragBattleHero: false);
        playing.Game.WaitUntil(static () => Merging.battleHero.ContainsKey(2), "they have changed places");
        Assert.Equal((0d, 200d), (OfBook(1), OfBook(2)));
    }

    [Fact]
    public void The_badge_shines_when_somebody_new_reaches_a_milestone_and_the_first_devil_was_merged()
    {
        Play();
        Give(104001);
        playing.Game.WaitUntil(static () => Book.Count(Priests) == 1, "she is in the book");
        // The devil already reaches milestone 4001, yet the badge stays at 0 because the first
        // merge has not been reported.
        Assert.Equal((0, true), (Badge(), Book.newDevilGetList.SetEquals([104001])));

        // Nothing is merged here; the event alone stands for the first merge and lets the badge
        // count the waiting milestone.
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = UINotifyEventArg.UINotifyEvent.FirstCompoundDevil });
        Assert.Equal(1, Badge());
        Claim(4001);
        playing.Game.WaitUntil(static () => Badge() == 0, "it is claimed");

        // All colours of an artifact are one, and the book of who comes back knows what he has seen.
        Book.SeeDevil(104001);
        Give(730001);
        Give(732001);
        playing.Game.WaitUntil(static () => HotFixMode.GameModel.GetModel<ArtifactModel>().artifactList.Count == 2, "both are there");
        Assert.Equal([730001], Book.shenqi);
        HotFixMode.GameModel.GetModel<AccountModel>().SendRoleLogout();
        playing.LogIn("Nan");
        // After the new login the devil is no longer new because SeeDevil was called, the artifact
        // still is, both colours remain one entry, and the one claimed milestone is remembered.
        Assert.Equal((0, 1, 1, 1), (Book.newDevilGetList.Count, Book.newArtifactGetList.Count, Book.shenqi.Count, Book.reward.Count));
    }

    private static int Badge() => HotFixMode.UI.RedPoint.GetNode(RedPointConst.HandbookTop1RedPoint)!.pointNum;

    /// <summary>
    /// Reads 100 after milestone 4001, which the album shows as "Health +1%". The guid has to
    /// belong to a devil of the role.
    /// </summary>
    private static double OfBook(ulong guid) => HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(guid)!.handbookAttributes[Health];

    private static void Claim(uint milestone) => Book.SendCollectReward(milestone, 1);

    private void Give(int item) => server.Change(roleId, role => server.Rewards.Give(role, item, 1));

    private void Play(params int[] devils)
    {
        roleId = server.Prepare(role =>
        {
            foreach (int devil in devils)
                role.Get<Roster>().Add(devil);
        });
        playing = new PlayingGame(server);
    }
}

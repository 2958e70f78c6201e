/*
 * Checks what worn artifacts add to the attributes by sending requests through the game's
 * ArtifactModel, without opening a window. Play stocks a role and starts the game, and Wear and
 * Strengthen send requests. The model changes only after the server has answered, so a wait has to
 * come before Sum is read; Wear brings its own, Strengthen leaves it to the caller.
 */
using LocalServer.Player;

namespace GameTests.Equipment;

/// <summary>What worn artifacts give, and what work on them does to it, in a game on a real server.</summary>
public sealed class ArtifactModelTests : PlayedTest
{
    /// <summary>
    /// These are cast to CharacterAttributeEnum in Sum and have to match its values.
    /// </summary>
    private const int Health = 1;
    private const int Attack = 5;
    private const int Defence = 7;
    private const int Gold = 31;

    private static ArtifactModel Model => HotFixMode.GameModel.GetModel<ArtifactModel>();

    [Fact]
    public void Worn_artifacts_and_their_suits_count_where_they_are_worn()
    {
        Play(711001, 711002, 701001);
        Assert.Equal((0, 3), (Model.equipList.Count, Model.saveList.Count));
        Wear(1);
        Assert.Equal((2816d, 600d), (Sum(Attack, 1), Sum(Health, 1)));
        Wear(2);
        Wear(3);
        // Attack on position 1 is now 5632, twice 2816. One half is also found on positions 4 and
        // 0 below, so just the other half belongs to position 1 alone.
        Assert.Equal((2816d + 2816, 2816d + 600, 1000d), (Sum(Attack, 1), Sum(Health, 1), Sum(Defence, 1)));
        // What lies on no position of its own helps everybody, but earns only once.
        Assert.Equal((2816d, 2816d, 0d, 1000d), (Sum(Attack, 4), Sum(Attack, 0), Sum(Gold, 4), Sum(Gold, 0)));
        Assert.Equal(1000, HotFix.Kestrav.GlobalVariable.goldDropArtifactReward);

        // The first is taken apart while it is worn. Attack falls from 5632 to 2816 and the
        // defence of 1000 is lost, though two are still worn; health stays at 3416.
        Model.SendArtifactDecompose(new Msg_EquipResolveReq { guids = [1] });
        playing.Game.WaitUntil(static () => Model.artifactList.Count == 2, "the first is taken apart");
        Assert.Equal((2816d, 2816d + 600, 0d), (Sum(Attack, 1), Sum(Health, 1), Sum(Defence, 1)));
    }

    [Fact]
    public void What_breaks_on_somebody_is_put_on_again_after_its_repair()
    {
        Play(711001);
        Wear(1);
        Strengthen(success: 10_000, broken: 0);
        playing.Game.WaitUntil(static () => Model.artifactList[0].strenLv == 1, "it is stronger");
        // One level adds a tenth: 2816 * 1.1 = 3097.6, with a tolerance for rounding.
        Assert.Equal(2816 * 1.1, Sum(Attack, 1), 0.01);
        Strengthen(success: 0, broken: 10_000);
        playing.Game.WaitUntil(static () => Model.recycleList.Count == 1, "it is broken");
        Assert.Equal((0d, 0), (Sum(Attack, 1), Model.equipList.Count));
        // No Wear follows: the repair alone has to put it back, since it was worn when it broke.
        Model.SendArtifacRepair(new Msg_EquipRecoverReq { guid = 1, type = 1 });
        playing.Game.WaitUntil(static () => Model.equipList.Count == 1, "it is worn again");
        Assert.Empty(Model.recycleList);

        Model.SendArtifactPosBuy(new Msg_EquipPosBuyReq());
        playing.Game.WaitUntil(static () => Model.artifactPosMaxNumber == 1 + HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.WornArtifacts], "there is room for one more");
    }

    private static double Sum(int slot, int position) => Model.GetArtifactAttribute((CharacterAttributeEnum)slot, position);

    private void Wear(ulong guid)
    {
        Model.SendArtifactUse(new Msg_EquipUseReq { guid = guid });
        playing.Game.WaitUntil(() => Model.equipList.Exists(artifact => artifact.Guid == guid), "it is worn");
    }

    /// <summary>Strengthens the first artifact with these chances.</summary>
    private void Strengthen(int success, int broken)
    {
        // All steps are overwritten, so the artifact's level doesn't matter: 10,000 is certain and
        // 0 can't happen. Await the result before calling again, or the new chances could meet the
        // old request.
        foreach (var step in server.Tables.Rows<ArtifactIntensifyConfig>())
            (step.success_rate, step.broken_rate) = (success, broken);
        Model.SendArtifactStren(new Msg_EquipStrengthReq { guid = 1 });
    }

    /// <summary>Plays with a role that has these artifacts in store, numbered from 1.</summary>
    private void Play(params int[] artifacts)
    {
        server.Prepare(role =>
        {
            role.Get<Profile>().Level = 35;
            foreach (int money in new[] { 3, 4, 11, 12 })
                Money.Earn(role, (EItemType)money, 100_000);
            foreach (int artifact in artifacts)
                server.Rewards.Give(role, artifact, 1);
        });
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
    }
}

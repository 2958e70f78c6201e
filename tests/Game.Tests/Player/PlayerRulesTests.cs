/*
 * Tries the parsing of links, the pay for a rank and the room in names and notices on plain
 * objects and static methods. The two text rules are called with the text so far and the character
 * to be added, and a TextEditor runs them over longer input.
 */
namespace GameTests.Player;

/// <summary>Rules of the player's own things that need no game.</summary>
public sealed class PlayerRulesTests
{
    /// <summary>
    /// A 6 among the links turns on followShow and a 7 inviteShow. In "2,x,7" reading ends at x, so
    /// the 7 no longer counts.
    /// </summary>
    [Theory]
    [InlineData("1,3,6", new[] { 1, 3, 6 }, true, false)]
    [InlineData("2,x,7", new[] { 2 }, false, false)]
    [InlineData("6,7", new[] { 6, 7 }, true, true)]
    [InlineData("1,,6", new[] { 1 }, false, false)]
    [InlineData("", new int[0], false, false)]
    public void Links_are_taken_up_to_what_is_no_number(string answer, int[] links, bool follow, bool invite)
    {
        var player = new PlayerModel();
        player.DisposeString(answer);
        Assert.Equal(links, player.followViewJumpBtns);
        Assert.Equal((follow, invite), (player.followShow, player.inviteShow));
    }

    [Theory]
    [InlineData(5, 0.00049f, 2)]
    [InlineData(5, 0.0005f, 0)]
    [InlineData(11, 0.0001f, 0)]
    public void A_rank_is_paid_by_its_place_and_its_share(int rank, float share, int rewards)
    {
        // The share is cut to whole ten-thousandths: 0.00049 gives 4 and is within percent_max,
        // 0.0005 gives 5 and is not. Slots 1 and 3 are filled, so two rewards come out.
        var row = new RankingConfig
        {
            type = 11, number_min = 1, number_max = 10, percent_max = 4,
            settlement_object_id1 = 4, settlement_object_amount1 = 50, settlement_object_id3 = 8, settlement_object_amount3 = 7,
        };
        Assert.Equal(rewards, RankingFormulas.GetReward([row], 11, rank, share).Count);
    }

    /// <summary>
    /// The limit is 14, with a letter counting 1 and a Chinese character 2. Half a pair is refused
    /// after 11 letters because the whole pair needs 4, which makes 15.
    /// </summary>
    [Theory]
    [InlineData("ABCDEFGHIJKLM", 'N', true)]
    [InlineData("ABCDEFGHIJKLMN", 'O', false)]
    [InlineData("魔王魔王魔王", '魔', true)]
    [InlineData("魔王魔王魔王魔", 'a', false)]
    [InlineData("魔王魔王魔王a", 'b', true)]
    [InlineData("魔王魔王魔王a", '魔', false)]
    [InlineData("ABCDEFGHIJK", '\uD83D', false)]
    public void A_name_holds_fourteen_letters_or_seven_characters(string name, char added, bool fits) =>
        Assert.Equal(fits ? added : '\0', ChangeNameView.OnValidateInput(name, name.Length, added));

    /// <summary>They count four each, in a name and in what a guild says.</summary>
    [Fact]
    public void Characters_of_two_halves_fill_a_text_to_its_end()
    {
        var name = new TextEditor { Validate = ChangeNameView.OnValidateInput };
        var notice = new TextEditor { Validate = static (text, _, added) => GuildTexts.HasRoomFor(text, added) ? added : '\0' };
        string cakes = string.Concat(Enumerable.Repeat("🍰", 40));
        name.Write("ab" + cakes);
        notice.Write(cakes);
        // Each cake takes two chars but counts 4: 2 + 3 × 4 = 14 fills the name, and 36 × 4 = 144
        // the notice.
        Assert.Equal(("ab" + cakes[..6], cakes[..72]), (name.Text, notice.Text));
    }
}

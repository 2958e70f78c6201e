/*
 * Checks small helpers that don't depend on each other: compression, big numbers, status names and
 * the spacing of letters. Most tests compare with results worked out beforehand; only the spacing
 * needs an engine, as the text has to be measured.
 */
using GameFramework.Kestrav;

namespace GameTests.Framework;

/// <summary>The framework's small services, which stand ready for features to come.</summary>
public sealed class ServiceTests
{
    [Fact]
    public void Compressed_bytes_come_back()
    {
        byte[] same = [.. Enumerable.Repeat((byte)5, 100)];
        // In LZF, 1 announces two literal bytes, 5 and 5. 224 begins a copy whose length is 7 + 87
        // + 2 = 96, from one byte back (offset 0), and two more literals follow: 2 + 96 + 2 = 100.
        Assert.Equal([1, 5, 5, 224, 87, 0, 1, 5, 5], CLZF2.Compress(same));
        byte[] noise = new byte[20_000];
        new Random(1).NextBytes(noise);
        byte[] table = File.ReadAllBytes(Path.Combine(Repository.Root, "content", "Texts", "common.txt"));
        // Noise hardly shrinks, so the output may outgrow the input. The last case repeats noise
        // from 20,000 bytes back, further than an LZF copy can reach.
        foreach (byte[] data in (byte[][])[same, noise, table, [1, 2], [.. noise, .. noise[..9000], .. same]])
            Assert.Equal(data, CLZF2.Decompress(CLZF2.Compress(data)));
        Assert.True(CLZF2.Compress(table).Length < table.Length * 0.9);
    }

    /// <summary>
    /// In turn: nothing at all, a copy before there is anything to copy, ten literals announced
    /// with only one there, and a copy that breaks off before its length and offset.
    /// </summary>
    [Theory]
    [InlineData(new byte[] { })]
    [InlineData(new byte[] { 32, 0 })]
    [InlineData(new byte[] { 9, 1 })]
    [InlineData(new byte[] { 0, 1, 224 })]
    public void Bytes_that_nobody_compressed_are_refused(byte[] data) => Assert.Throws<InvalidDataException>(() => CLZF2.Decompress(data));

    /// <summary>
    /// Letters change every three digits: "aa" is 1e15, so "az", 25 steps on, is 1e90, and "ba"
    /// follows at 1e93. The Chinese units step by four digits, and from 1e18 on letters take over.
    /// </summary>
    [Theory]
    [InlineData(0, "0", "0", "0")]
    [InlineData(0.5, "0.5", "0.5", "0.5")]
    [InlineData(-1234, "-1234", "-1.234k", "-1234")]
    [InlineData(12345, "12345", "12.345k", "1.23万")]
    [InlineData(1_234_567, "1234567", "1.235m", "123.46万")]
    [InlineData(12_345_678, "1.235e7", "12.346m", "1234.57万")]
    [InlineData(1e9, "1e9", "1b", "10亿")]
    [InlineData(1e15, "1e15", "1aa", "1000兆")]
    [InlineData(1e18, "1e18", "1ab", "1ab")]
    [InlineData(1e90, "1e90", "1az", "1az")]
    [InlineData(1e93, "1e93", "1ba", "1ba")]
    public void Big_numbers_are_written_short(double value, string scientific, string letters, string chinese)
    {
        BigNumber number = value;
        Assert.Equal((scientific, letters, chinese), (number.ToString(BigNumberStringFormat.Scientific), number.ToString(), number.ToString(BigNumberStringFormat.ChineseAndLetters)));
    }

    [Fact]
    public void Big_numbers_reckon_beyond_what_a_double_holds()
    {
        var huge = BigNumber.Pow(1000, 200);
        Assert.True(huge > 1e300 && huge * 2 == huge + huge && huge - huge == 0);
        // 1e600 has far more digits than the number keeps, so the added 1 is lost.
        Assert.Equal(new BigNumber(1, 600), huge + 1);
        Assert.Equal("1k", (huge / new BigNumber(1, 597)).ToString());
        Assert.Equal("31.623", BigNumber.Pow(1000, 0.5).ToString());
    }

    [Fact]
    public void Status_names_stand_for_bits()
    {
        var names = new OperationAssetStatus();
        names.Add("Hidden");
        names.Replace(1, "Normal");
        // The names stand for 1, 2, 4 in their order, and an unknown name gives int.MinValue.
        // Backwards, a number without a name gives an empty text.
        Assert.Equal([1, 2, 4, int.MinValue], ((string[])["Normal", "Broken", "Hidden", "Lost"]).Select(names.GetStatus));
        Assert.Equal(["Normal", "Broken", "Hidden", "", ""], ((int[])[1, 2, 4, 8, 0]).Select(names.GetName));
        // Five removals for three names: the first name stays whatever happens.
        for (int i = 0; i < 5; i++)
            names.Remove();
        Assert.Equal(1, names.GetStatus("Normal"));
    }

    [Fact]
    public void Letters_move_apart()
    {
        using var game = new EngineDriver();
        var label = new SceneObject("label", game.Root);
        var text = label.AddComponent<Text>();
        text.Value = "abc";
        float width = text.PreferredWidth;

        label.AddComponent<UITextSpacing>().Spacing = 10;

        // Three letters have two gaps, so a spacing of 10 adds 20.
        Assert.Equal(width + 20, text.PreferredWidth, 0.01);
    }
}

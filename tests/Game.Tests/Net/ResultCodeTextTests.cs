/*
 * Holds the rows of result-codes.txt, without its first line, against the MessageRetCode values:
 * the same codes in the same order, and four filled columns in each row.
 */
namespace GameTests.Net;

public class ResultCodeTextTests
{
    [Fact]
    public void Every_refusal_has_a_text_in_every_language()
    {
        var texts = Repository.ReadLines("content/Texts/result-codes.txt").Skip(1).Select(line => line.Split("##")).ToList();

        Assert.Equal(Enum.GetValues<MessageRetCode>().Select(code => "Msg_RecCode_" + (int)code), texts.Select(text => text[0]));
        Assert.All(texts, text => Assert.DoesNotContain("", text));
        Assert.All(texts, text => Assert.Equal(4, text.Length));
    }
}

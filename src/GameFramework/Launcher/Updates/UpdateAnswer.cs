using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace GameFramework.Kestrav;

/// <summary>A pack to download, or a store's page.</summary>
/// <param name="DestVer">The resource version that the pack leads to; digits and dots only, since files are named after it.</param>
/// <param name="FileMd5">The pack's digest in hexadecimal, or empty when the server names none.</param>
public sealed record UpdateNode(string DestVer, string ResUrl, long FileSize, string FileMd5);

/// <summary>What the server says to a starting client.</summary>
public sealed partial record UpdateAnswer(UpdateAnswer.UpdateType Type, IReadOnlyList<UpdateNode> Nodes)
{
    private const int NoEntry = 3;

    public enum UpdateType
    {
        /// <summary>Enter the game.</summary>
        None = 0,

        /// <summary>Download packs first.</summary>
        HotFix = 1,

        /// <summary>Get a new program from the store.</summary>
        ForceFix = 2,
    }

    /// <summary>Reads the answer. Throws <see cref="UpdateException"/> for a refusal and for anything that can't be followed safely.</summary>
    public static UpdateAnswer Parse(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            var answer = document.RootElement;
            if (ReadNumber(answer, "RetCode") != 0) throw new UpdateException(UpdateFault.Refused, $"The update check was refused: {text}");
            long type = ReadNumber(answer, "UpdateType");
            if (type == NoEntry) throw new UpdateException(UpdateFault.Refused, "UpdateType result ==3,can not enter");
            return type switch
            {
                1 => new UpdateAnswer(UpdateType.ForceFix, ReadNodes(answer)),
                2 => new UpdateAnswer(UpdateType.HotFix, [.. ReadNodes(answer).Select(CheckPack)]),
                _ => new UpdateAnswer(UpdateType.None, []),
            };
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException or KeyNotFoundException)
        {
            throw new UpdateException(UpdateFault.Network, $"The update check got no usable answer: {error.Message}", error);
        }
    }

    [GeneratedRegex(@"^\d{1,9}(\.\d{1,9}){0,3}$")]
    internal static partial Regex Version();

    private static UpdateNode[] ReadNodes(JsonElement answer)
    {
        UpdateNode[] nodes = [.. answer.GetProperty("NodeList").EnumerateArray().Select(static node =>
            new UpdateNode(ReadText(node, "DestVer"), ReadText(node, "ResUrl"), ReadSize(node), ReadText(node, "FileMd5")))];
        return nodes.Length > 0 ? nodes : throw new FormatException("its list is empty");
    }

    private static UpdateNode CheckPack(UpdateNode node)
    {
        if (!Version().IsMatch(node.DestVer)) throw new FormatException($"\"{node.DestVer}\" is no version");
        bool isWeb = Uri.TryCreate(node.ResUrl, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
        return isWeb ? node : throw new FormatException($"\"{node.ResUrl}\" is no web address");
    }

    private static long ReadNumber(JsonElement answer, string key) => long.Parse(answer.GetProperty(key).ToString(), CultureInfo.InvariantCulture);

    private static string ReadText(JsonElement node, string key) => node.TryGetProperty(key, out var value) ? value.ToString() : "";

    private static long ReadSize(JsonElement node) =>
        long.TryParse(ReadText(node, "FileSize"), CultureInfo.InvariantCulture, out long size) ? Math.Max(0, size) : 0;
}

using System.Globalization;
using System.Text.Json;

namespace GameFramework.Kestrav;

/// <summary>A pack to download, or a store's page.</summary>
/// <param name="DestVer">The resource version that the pack leads to.</param>
/// <param name="FileSize">The pack's size, or 0 when the server names none.</param>
/// <param name="FileMd5">The pack's digest in hexadecimal, or empty when the server names none.</param>
/// <param name="Build">The build that the pack continues, and the one that it leads to; empty when the server doesn't know.</param>
public sealed record UpdateNode(string DestVer, string ResUrl, long FileSize, string FileMd5, string Build = "", string NextBuild = "");

/// <summary>What the server says to a starting client.</summary>
public sealed record UpdateAnswer(UpdateAnswer.UpdateType Type, IReadOnlyList<UpdateNode> Nodes)
{
    private const int NoEntry = 3;

    /// <summary>No pack is larger, whatever the server says: it would only fill the player's disk.</summary>
    public const long LargestPack = 1L << 30;

    public enum UpdateType
    {
        /// <summary>Enter the game.</summary>
        None = 0,

        /// <summary>Download packs first.</summary>
        HotFix = 1,

        /// <summary>Get a new program from the store.</summary>
        ForceFix = 2,
    }

    /// <summary>The packs that lead on from a build, one after the other; those made for other builds are passed over.</summary>
    public IReadOnlyList<UpdateNode> GetPacksFor(string build)
    {
        List<UpdateNode> fitting = [];
        foreach (var pack in Nodes)
        {
            if (pack.Build.Length > 0 && pack.Build != build)
                continue;
            fitting.Add(pack);
            build = pack.NextBuild;
        }
        return fitting;
    }

    /// <summary>
    /// Reads the answer to a player's version. Throws <see cref="UpdateException"/> for a refusal and for anything that can't be
    /// followed safely.
    /// </summary>
    public static UpdateAnswer Parse(string text, string version)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            var answer = document.RootElement;
            if (ReadNumber(answer, "RetCode") != 0)
                throw new UpdateException(UpdateFault.Refused, $"The update check was refused: {text}");
            long type = ReadNumber(answer, "UpdateType");
            if (type == NoEntry)
                throw new UpdateException(UpdateFault.Refused, "UpdateType result ==3,can not enter");
            return type switch
            {
                1 => new UpdateAnswer(UpdateType.ForceFix, ReadNodes(answer)),
                2 => new UpdateAnswer(UpdateType.HotFix, CheckPacks(ReadNodes(answer), version)),
                _ => new UpdateAnswer(UpdateType.None, []),
            };
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException or OverflowException or KeyNotFoundException)
        {
            throw new UpdateException(UpdateFault.Network, $"The update check got no usable answer: {error.Message}", error);
        }
    }

    private static UpdateNode[] ReadNodes(JsonElement answer)
    {
        UpdateNode[] nodes = [.. answer.GetProperty("NodeList").EnumerateArray().Select(static node =>
            new UpdateNode(ReadText(node, "DestVer"), ReadText(node, "ResUrl"), ReadSize(node), ReadText(node, "FileMd5"), ReadText(node, "Build"), ReadText(node, "NextBuild")))];
        return nodes.Length > 0 ? nodes : throw new FormatException("its list is empty");
    }

    /// <summary>Each pack must lead further: an old one, with faults that were mended since, is signed as well.</summary>
    private static UpdateNode[] CheckPacks(UpdateNode[] packs, string version)
    {
        foreach (var pack in packs)
        {
            if (!ResourceVersion.IsVersion(pack.DestVer))
                throw new FormatException($"\"{pack.DestVer}\" is no version");
            if (ResourceVersion.Compare(pack.DestVer, version) <= 0)
                throw new FormatException($"{pack.DestVer} isn't newer than {version}");
            bool isWeb = Uri.TryCreate(pack.ResUrl, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
            if (!isWeb)
                throw new FormatException($"\"{pack.ResUrl}\" is no web address");
            version = pack.DestVer;
        }
        return packs;
    }

    private static long ReadNumber(JsonElement answer, string key) => long.Parse(answer.GetProperty(key).ToString(), CultureInfo.InvariantCulture);

    private static string ReadText(JsonElement node, string key) => node.TryGetProperty(key, out var value) ? value.ToString() : "";

    private static long ReadSize(JsonElement node) =>
        long.TryParse(ReadText(node, "FileSize"), CultureInfo.InvariantCulture, out long size) ? Math.Clamp(size, 0, LargestPack) : 0;
}

using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace HotFix.Kestrav;

/// <summary>What the platform's SDK is told of a role.</summary>
public sealed class UserData
{
    private static readonly JsonSerializerOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public string roleId = "";
    public string accountId = "";
    public string roleName = "";
    public int roleLv;
    public int serverId;
    public string serverName = "";
    public long coinNum;

    /// <summary>One JSON object in which numbers are texts too, in the order that SDKs expect.</summary>
    public string ToJson() => JsonSerializer.Serialize(
        new
        {
            roleId,
            accountId,
            roleName,
            roleLv = roleLv.ToString(CultureInfo.InvariantCulture),
            serverId = serverId.ToString(CultureInfo.InvariantCulture),
            serverName,
            coinNum = coinNum.ToString(CultureInfo.InvariantCulture),
        },
        Format);
}

using System.Security.Cryptography;

namespace HotFix.Kestrav;

public static partial class EXTool
{
    /// <summary>The seal of a battle report: MD5 over the encoded message, as 32 lowercase hexadecimal digits.</summary>
    public static string GetProtoMD5(object message) => Convert.ToHexStringLower(MD5.HashData(MessageCodec.Serialize(message)));
}

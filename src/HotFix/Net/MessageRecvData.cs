using System.Buffers.Binary;

namespace HotFix.Kestrav;

/// <summary>A message as its handlers get it; <see cref="Read{T}"/> decodes the body into the class that belongs to the id.</summary>
public sealed record MessageRecvData(NetworkClient Client, MessageID MsgID, ulong TargetID, uint UesrData, byte[] Data)
{
    /// <exception cref="InvalidDataException">The body is no message.</exception>
    public T Read<T>() where T : class, new() => MessageCodec.Deserialize<T>(Data);

    /// <summary>
    /// The usual first line of a handler: decodes an answer, and true when the server agreed. When it refused, the player is
    /// told why and the handler has nothing left to do.
    /// </summary>
    /// <exception cref="InvalidDataException">The body is no message.</exception>
    public bool TryRead<T>(out T answer) where T : class, new()
    {
        answer = Read<T>();
        long code = ResultCode.Of(answer);
        if (code != 0)
            EXTool.ErrorCodeTips(code);
        return code == 0;
    }

    /// <summary>What a MSG_NETWORK_STATUS_NTY tells.</summary>
    public EConnectStatus Status => (EConnectStatus)BinaryPrimitives.ReadInt32LittleEndian(Data);

    /// <summary>The local message that tells how a connection stands. It never travels.</summary>
    internal static MessageRecvData OfStatus(NetworkClient client, EConnectStatus status)
    {
        byte[] data = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(data, (int)status);
        return new MessageRecvData(client, MessageID.MSG_NETWORK_STATUS_NTY, 0, 0, data);
    }
}

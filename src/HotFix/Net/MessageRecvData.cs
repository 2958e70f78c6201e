using System.Buffers.Binary;
using HotFix.Kestrav.PBMessage;

namespace HotFix.Kestrav;

/// <summary>A message as its handlers get it; <see cref="Read{T}"/> decodes the body into the class that belongs to the id.</summary>
public sealed record MessageRecvData(NetworkClient Client, MessageID MsgID, ulong TargetID, uint UesrData, byte[] Data)
{
    /// <exception cref="InvalidDataException">The body is no message.</exception>
    public T Read<T>() where T : class, new() => MessageCodec.Deserialize<T>(Data);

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

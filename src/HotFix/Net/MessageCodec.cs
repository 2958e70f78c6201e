using System.Buffers;
using System.Collections.Concurrent;

namespace HotFix.Kestrav;

/// <summary>
/// Turns messages into Protocol Buffers bytes and back, the same way on the client and the local server: a field that holds
/// its default is not written, lists of numbers are always packed, and what is absent reads as 0, "" or an empty list. Battle
/// reports are signed over these bytes, so they are the same for the same message on every side. Safe to use from any thread.
/// </summary>
public static class MessageCodec
{
    private static readonly ConcurrentDictionary<Type, MessageField[]> Fields = new();

    /// <summary>Every public class that stands beside <see cref="MessageID"/>.</summary>
    public static IEnumerable<Type> MessageTypes => typeof(MessageID).Assembly.GetExportedTypes()
        .Where(type => type.IsClass && type.Namespace == typeof(MessageID).Namespace);

    public static byte[] Serialize(object message)
    {
        var output = new ArrayBufferWriter<byte>();
        Serialize(output, message);
        return output.WrittenSpan.ToArray();
    }

    public static void Serialize(IBufferWriter<byte> output, object message)
    {
        foreach (var field in FieldsOf(message.GetType()))
            field.Write(output, message);
    }

    /// <exception cref="InvalidDataException">The bytes are no message.</exception>
    public static T Deserialize<T>(ReadOnlySpan<byte> body) where T : class, new() => (T)Merge(new T(), body);

    /// <summary>Reads the bytes into a message that may hold values already: lists grow, other fields are replaced.</summary>
    /// <exception cref="InvalidDataException">The bytes are no message.</exception>
    public static object Merge(object message, ReadOnlySpan<byte> body)
    {
        var fields = FieldsOf(message.GetType());
        var input = new WireReader(body);
        Dictionary<MessageField, List<object>>? arrays = null;
        while (!input.AtEnd)
        {
            ulong tag = input.Varint();
            var wireType = (WireType)(tag & 7);
            var field = Array.Find(fields, field => (ulong)field.Number == tag >> 3);
            if (field is null)
                input.Skip(wireType);
            else if (field.IsPacked)
                field.ReadNumbers(ref input, wireType, NumbersOf(field));
            else
                field.Read(ref input, wireType, message);
        }

        // Arrays are filled once at the end: a stranger may send their numbers in thousands of tiny pieces.
        foreach (var (field, numbers) in arrays ?? [])
            field.AppendNumbers(message, numbers);
        return message;

        List<object> NumbersOf(MessageField field)
        {
            arrays ??= [];
            return arrays.TryGetValue(field, out var numbers) ? numbers : arrays[field] = [];
        }
    }

    private static MessageField[] FieldsOf(Type type) => Fields.GetOrAdd(type, static type =>
        [.. type.GetFields().Select(field => new MessageField(field)).OrderBy(field => field.Number)]);
}

/*
 * Writes and reads a single field of a message by reflection, following the Protocol Buffers wire
 * format. The constructor settles once, from the field's type, how the value travels; MessageCodec
 * keeps these objects per class and calls Write for each in order of Number. When reading,
 * MessageCodec looks up the number and calls Read, or ReadNumbers for arrays, whose values it
 * gathers and hands to AppendNumbers at the end. Nested messages go back through MessageCodec, so
 * the two classes call each other down to the innermost message.
 */
using System.Buffers;
using System.Collections;
using System.Reflection;
using System.Text;

namespace HotFix.Kestrav;

/// <summary>
/// One field of a message class and how it travels. Its type decides: integers are varints, an array is one packed block, a
/// List holds messages, each in a block of its own.
/// </summary>
internal sealed class MessageField
{
    private readonly FieldInfo field;
    private readonly Type valueType;
    private readonly WireType wireType;
    private readonly bool isList;

    public MessageField(FieldInfo field)
    {
        this.field = field;
        // Each public field of a message class needs a TagAttribute. One without it throws here,
        // when MessageCodec first meets the class.
        Number = field.GetCustomAttribute<TagAttribute>()!.Number;
        // A byte[] is raw content and travels as one block, so it doesn't count as an array of
        // numbers.
        IsPacked = field.FieldType.IsArray && field.FieldType != typeof(byte[]);
        isList = field.FieldType.IsGenericType;
        valueType = IsPacked ? field.FieldType.GetElementType()!
            : isList ? field.FieldType.GenericTypeArguments[0]
            : field.FieldType;
        // For an array this is the wire type of a single number, not of the packed block.
        // ReadNumbers relies on that to tell the two forms apart.
        wireType = valueType == typeof(double) ? WireType.Fixed64
            : valueType == typeof(float) ? WireType.Fixed32
            : valueType.IsPrimitive ? WireType.Varint
            : WireType.Block;
    }

    public int Number { get; }

    public bool IsPacked { get; }

    public void Write(IBufferWriter<byte> output, object message)
    {
        object? value = field.GetValue(message);
        if (isList)
        {
            // The list must not be null. Items aren't tested for defaults: an empty message still
            // writes its tag and a length of 0, or the reader would get a shorter list.
            foreach (object item in (IList)value!)
                WriteTagged(output, item);
        }
        else if (IsPacked)
        {
            if (value is Array { Length: > 0 } numbers)
                WritePacked(output, numbers);
        }
        else if (!IsDefault(value))
        {
            WriteTagged(output, value!);
        }
    }

    /// <summary>Takes the value that follows; one of a foreign wire type is skipped like an unknown field.</summary>
    public void Read(ref WireReader input, WireType arrived, object message)
    {
        if (arrived != wireType)
            input.Skip(arrived);
        else if (isList)
            ((IList)field.GetValue(message)!).Add(ReadValue(ref input, null));
        else
            field.SetValue(message, ReadValue(ref input, field.GetValue(message)));
    }

    /// <summary>Takes numbers of an array, which other senders may also write one by one.</summary>
    public void ReadNumbers(ref WireReader input, WireType arrived, List<object> numbers)
    {
        // A number with a tag of its own arrives in the element's wire type, a packed run as a
        // Block. Both end up in the same list, in order of arrival, even when a sender mixes them.
        if (arrived == wireType)
        {
            numbers.Add(ReadValue(ref input, null));
            return;
        }
        if (arrived != WireType.Block)
        {
            input.Skip(arrived);
            return;
        }
        var packed = new WireReader(input.Block());
        while (!packed.AtEnd)
            numbers.Add(ReadValue(ref packed, null));
    }

    public void AppendNumbers(object message, List<object> numbers)
    {
        // What the array held before stays in front: [1, 2] with 3 arriving becomes [1, 2, 3].
        var present = (Array)field.GetValue(message)!;
        var all = Array.CreateInstance(valueType, present.Length + numbers.Count);
        present.CopyTo(all, 0);
        ((IList)numbers).CopyTo(all, present.Length);
        field.SetValue(message, all);
    }

    /// <summary>
    /// A boxed 0L doesn't match the pattern 0, so each integer type has its own. Floating-point
    /// numbers are compared by their bits because -0.0 equals 0.0 but must be written to keep its
    /// sign.
    /// </summary>
    private static bool IsDefault(object? value) => value switch
    {
        null or "" or 0 or 0u or 0L or 0ul or false => true,
        double number => BitConverter.DoubleToInt64Bits(number) == 0,
        float number => BitConverter.SingleToInt32Bits(number) == 0,
        _ => false,
    };

    private void WriteTagged(IBufferWriter<byte> output, object value)
    {
        // The number sits above the three bits of the wire type: field 3 as a Block gives 3 << 3 |
        // 2 = 26.
        output.Varint((ulong)Number << 3 | (uint)wireType);
        WriteValue(output, value);
    }

    private void WritePacked(IBufferWriter<byte> output, Array numbers)
    {
        // The block's length comes before its content, so the numbers are encoded into a buffer of
        // their own first.
        var packed = new ArrayBufferWriter<byte>();
        foreach (object number in numbers)
            WriteValue(packed, number);
        output.Varint((ulong)Number << 3 | (uint)WireType.Block);
        output.Block(packed.WrittenSpan);
    }

    private static void WriteValue(IBufferWriter<byte> output, object value)
    {
        switch (value)
        {
            // A negative int is widened with its sign: -1 becomes 18446744073709551615 and takes
            // ten bytes. ReadValue keeps the low 32 bits, which give -1 again.
            case int number: output.Varint((ulong)number); break;
            case uint number: output.Varint(number); break;
            case long number: output.Varint((ulong)number); break;
            case ulong number: output.Varint(number); break;
            case bool flag: output.Varint(flag ? 1u : 0u); break;
            case double number: output.Fixed64(BitConverter.DoubleToUInt64Bits(number)); break;
            case float number: output.Fixed32(BitConverter.SingleToUInt32Bits(number)); break;
            case string text: output.Text(text); break;
            case byte[] bytes: output.Block(bytes); break;
            default: output.Block(MessageCodec.Serialize(value)); break;
        }
    }

    /// <summary>
    /// Only a nested message uses present: its new bytes are merged into the object already there.
    /// Other values are simply replaced, and list items get null so that each becomes an object of
    /// its own.
    /// </summary>
    private object ReadValue(ref WireReader input, object? present) => Type.GetTypeCode(valueType) switch
    {
        TypeCode.Int32 => (int)input.Varint(),
        TypeCode.UInt32 => (uint)input.Varint(),
        TypeCode.Int64 => (long)input.Varint(),
        TypeCode.UInt64 => input.Varint(),
        TypeCode.Boolean => input.Varint() != 0,
        TypeCode.Double => BitConverter.UInt64BitsToDouble(input.Fixed64()),
        TypeCode.Single => BitConverter.UInt32BitsToSingle(input.Fixed32()),
        TypeCode.String => Encoding.UTF8.GetString(input.Block()),
        _ when valueType == typeof(byte[]) => input.Block().ToArray(),
        _ => MessageCodec.Merge(present ?? Activator.CreateInstance(valueType)!, input.Block()),
    };
}

/*
 * Checks the encoding of message bodies, which follows the protobuf wire format, against bytes
 * written by hand, by round trips and with damaged input. Filled and Value build a message of any
 * type by reflection, and Describe turns a message into text so that two can be compared field by
 * field. The round trip takes its types from MessageCodec.MessageTypes, so a type added there is
 * covered without a change here, provided Value can fill its fields.
 */
using System.Collections;

namespace GameTests.Net;

public class MessageCodecTests
{
    /// <summary>Bytes written by hand: number and wire type of each field, then its value.</summary>
    public static TheoryData<object, string> EncodedMessages => new()
    {
        { new Msg_Request(), "" },
        { new Msg_Request { data = 300 }, "08 AC02" },
        { new RoleItem { Name = "", Level = -1 }, "20 FFFFFFFFFFFFFFFFFF01" },
        { new AccountLoginReq { AccountName = "Éva", FromChannel = true }, "0A 04 C3897661 20 01" },
        { new Msg_ClientDataReq { ids = [1, 2, 300] }, "0A 04 01 02 AC02" },
        { new Msg_HeroResolveReq { guids = [5] }, "12 01 05" },
        { new GoldNotify { gold = 1.5 }, "09 000000000000F83F" },
        { new PaymentData { rmb = 6 }, "15 0000C040" },
        { new Msg_TaskCommitAck { Items = [new ItemData { ItemID = 4 }, new ItemData()] }, "1A 02 08 04 1A 00" },
        { new RoleLoginAck { changename = 1, TaskData = new TaskLoginData() }, "A002 01 C202 00" },
    };

    /// <summary>
    /// 300 becomes AC 02: the low seven bits 0x2C with the continuation bit, then 300 &gt;&gt; 7 =
    /// 2. A negative int is widened to 64 bits and takes ten bytes. Zero and empty values are left
    /// out, but a nested message that is set stays even when empty, as in C202 00, where the tag is
    /// 40 * 8 + 2 = 322.
    /// </summary>
    [Theory]
    [MemberData(nameof(EncodedMessages))]
    public void Writes_exactly_the_bytes_other_servers_expect(object message, string hex) =>
        Assert.Equal(hex.Replace(" ", ""), Convert.ToHexString(MessageCodec.Serialize(message)));

    [Fact]
    public void Every_message_keeps_all_its_fields_on_the_way()
    {
        foreach (var type in MessageCodec.MessageTypes)
        {
            object sent = Filled(type);
            // Merge fills a fresh instance, so a field that was lost on the way keeps its default
            // and shows up in the description.
            object received = MessageCodec.Merge(Activator.CreateInstance(type)!, MessageCodec.Serialize(sent));
            Assert.Equal(Describe(sent), Describe(received));
        }
    }

    [Fact]
    public void Absent_fields_read_as_empty_and_unknown_ones_are_skipped()
    {
        // A802 is 296 = 37 * 8 + 0, a number field 37 that the type does not know, with the value
        // 7. Reading must go on behind it to field 4, the level.
        var role = MessageCodec.Deserialize<RoleLoginAck>(Convert.FromHexString("A80207" + "2004"));
        Assert.Equal(4, role.Level);
        Assert.Equal("", role.Name);
        Assert.Empty(role.gids);
        Assert.Empty(role.herolists);
        // A nested message that is absent stays null, unlike texts and lists.
        Assert.Null(role.TaskData);
    }

    /// <summary>
    /// Field 1 comes twice with one number each, and the values are appended. The codec itself
    /// writes such lists packed, under a single tag.
    /// </summary>
    [Fact]
    public void Unpacked_lists_are_understood_too() =>
        Assert.Equal([1u, 2u], MessageCodec.Deserialize<Msg_GuideListAck>(Convert.FromHexString("08010802")).ids);

    [Fact]
    public void Finds_the_result_of_an_answer_under_all_its_names()
    {
        // The result is found as RetCode or as result; a flag does not count as one, so the last
        // answer gives 0.
        object[] answers = [new RoleLoginAck { RetCode = 425 }, new Msg_HeroPosAck { result = 425 }, new Msg_EquipUseAck { result = 425 }];
        Assert.All(answers, answer => Assert.Equal(425, ResultCode.Of(answer)));
        Assert.Equal(0, ResultCode.Of(new Msg_HeroLockAck { flag = 1 }));
    }

    /// <summary>What a stranger sends is either a message or an InvalidDataException, never another failure.</summary>
    [Fact]
    public void Broken_bodies_are_refused_in_one_way()
    {
        // The fixed seed gives the same damage on each run, so a failure can be repeated.
        var random = new Random(7);
        byte[] sound = MessageCodec.Serialize(Filled(typeof(RoleLoginAck)));
        int refused = 0;
        for (int round = 0; round < 3000; round++)
        {
            // The upper bound is exclusive, so at least the last byte is cut off. The body can be
            // empty, which is why the loop below checks its length before it picks a byte.
            byte[] body = sound[..random.Next(sound.Length)];
            for (int hit = 0; hit < 3 && body.Length > 0; hit++)
                body[random.Next(body.Length)] = (byte)random.Next(256);
            try
            {
                MessageCodec.Deserialize<RoleLoginAck>(body);
            }
            catch (InvalidDataException)
            {
                refused++;
            }
        }
        // Some damaged bodies still read as messages. The lower bound makes sure that the refusals
        // were really reached.
        Assert.InRange(refused, 100, 3000);
    }

    /// <summary>
    /// The seed rises from field to field, so numbers and texts differ and a mix-up of two fields
    /// is noticed.
    /// </summary>
    private static object Filled(Type type, int depth = 0)
    {
        object message = Activator.CreateInstance(type)!;
        int seed = 1;
        foreach (var field in type.GetFields())
            field.SetValue(message, Value(field.FieldType, ++seed, depth));
        return message;
    }

    /// <summary>
    /// The order of the cases matters: byte[] must come before the other arrays, whose elements
    /// would be negative numbers that no byte can hold. The text has characters of three bytes in
    /// UTF-8, so its byte count differs from its length.
    /// </summary>
    private static object Value(Type type, int seed, int depth)
    {
        if (type == typeof(string))
            return "文字 " + seed;
        if (type == typeof(bool))
            return true;
        if (type == typeof(byte[]))
            return new byte[] { 0, (byte)seed, 255 };
        // Unsigned types, whose names start with U, get positive values and the others negative
        // ones: seed 2 gives 2000 or -2000.
        if (type.IsPrimitive)
            return Convert.ChangeType(type.Name.StartsWith('U') ? seed * 1000 : -seed * 1000, type);
        if (type.IsArray)
        {
            // The seeds start at 0 here, so numbers become 0 and two others, and a zero inside a
            // list has to survive.
            var values = Array.CreateInstance(type.GetElementType()!, 3);
            for (int i = 0; i < values.Length; i++)
                values.SetValue(Value(type.GetElementType()!, i, depth), i);
            return values;
        }
        if (!type.IsGenericType)
            return Filled(type, depth + 1);
        // Any generic field is taken for a list of messages. The second element is left untouched,
        // because an empty message must still be counted.
        var list = (IList)Activator.CreateInstance(type)!;
        list.Add(Filled(type.GenericTypeArguments[0], depth + 1));
        list.Add(Activator.CreateInstance(type.GenericTypeArguments[0]));
        return list;
    }

    /// <summary>
    /// Strings are caught before IEnumerable, as they would otherwise be listed by character. Null
    /// and an empty list give different texts, - and [].
    /// </summary>
    private static string Describe(object? value) => value switch
    {
        null => "-",
        string or ValueType => value.ToString()!,
        IEnumerable many => "[" + string.Join(",", many.Cast<object>().Select(Describe)) + "]",
        _ => "{" + string.Join(",", value.GetType().GetFields().Select(field => field.Name + "=" + Describe(field.GetValue(value)))) + "}",
    };
}

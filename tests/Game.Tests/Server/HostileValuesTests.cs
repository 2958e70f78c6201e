/*
 * Finds the server's requests by reflection, fills each message with random values and sends them
 * all, round after round, on one line for one rich role. Make, MakeValue and MakeList build a
 * message by its type and call each other for nested ones; Receive picks out the matching answer.
 * A request may be refused in any way but with the unknown error, and at the end no amount in the
 * wallet may be negative or absurdly large.
 */
using System.Collections;
using System.Reflection;
using LocalServer;
using LocalServer.Devils;
using LocalServer.Player;
using LocalServer.Requests;

namespace GameTests.Server;

/// <summary>Sends every request there is, well formed but full of nonsense, for a role that owns something of everything.</summary>
public sealed class HostileValuesTests
{
    /// <summary>
    /// Small numbers, a hero's number that the role owns, and the limits of the number types, where
    /// sums and casts overflow.
    /// </summary>
    private static readonly long[] Numbers = [0, 1, 2, 3, 5, 10, 102002, 1_000_000_001, -1, int.MaxValue, int.MinValue, uint.MaxValue, long.MaxValue, long.MinValue];
    private static readonly double[] Amounts = [0, 1, -1, 1e300, double.NaN, double.PositiveInfinity];
    private static readonly string[] Texts = ["", "Mischief", "a|b{0}", "\0", "<b>", "'; DROP TABLE role; --", new('x', 5000)];

    /// <summary>
    /// The fixed seed gives the same sequence of values in each run, so a failure can be repeated
    /// as long as the requests come in the same order.
    /// </summary>
    private readonly Random random = new(7);

    [Fact]
    public async Task No_request_makes_a_feature_fail_or_brings_anybody_into_debt()
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Mischief");
        using var line = client;
        // A poor new role would be refused early, so this one gets a high level, money of each
        // kind and several copies of the same heroes, which lets requests get further into the
        // features.
        server.Change(role.RoleID, role =>
        {
            (role.Get<Profile>().Level, role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (60, 200, 300);
            for (int kind = 1; kind <= Wallet.Kinds; kind++)
                Money.Earn(role, (EItemType)kind, 10_000);
            foreach (int hero in new[] { 100001, 100001, 100010, 100010, 102002, 102002, 102002, 102002, 102002 })
                role.Get<Roster>().Add(hero);
            server.Rewards.Give(role, 705001, 5);
        });

        // A method marked with RequestAttribute takes its message as second parameter, and its
        // return type is the answer. Logging out is left out, since the later requests need the
        // role in play.
        var requests = typeof(GameServer).Assembly.GetTypes().SelectMany(type => type.GetMethods())
            .SelectMany(method => method.GetCustomAttributes<RequestAttribute>(), (method, mark) => (mark.Id, Request: method.GetParameters()[1].ParameterType, Answer: method.ReturnType))
            .Where(request => request.Id != MessageID.MSG_ROLE_LOGOUT_REQ).ToArray();
        // Guards against a search that finds little or nothing, with which the loops would pass
        // without testing.
        Assert.True(requests.Length > 80);
        for (int round = 0; round < 30; round++)
            foreach (var (id, request, answer) in requests)
            {
                client.Send(id, Make(request));
                // A method without a return value sends no answer, and waiting for one would hang
                // the test. Otherwise the answer has the request's number plus one.
                if (answer != typeof(void))
                    Assert.False(ResultCode.Of(Receive(client, id + 1, answer)) == (long)MessageRetCode.MRC_UNKNOW_ERROR, $"{id} fails.");
            }

        // NaN sorts below 0 in this comparison, so it fails the range too.
        server.Change(role.RoleID, role => Assert.All(role.Get<Wallet>().Amounts, amount => Assert.InRange(amount.Value, 0, 1e12)));
    }

    private static object Receive(TestClient client, MessageID id, Type type)
    {
        // Messages that the server sends on its own may come first and are skipped until the
        // expected number arrives.
        var frame = client.Receive();
        while (frame.Header.Id != id)
            frame = client.Receive();
        return MessageCodec.Merge(Activator.CreateInstance(type)!, frame.Body);
    }

    private object Make(Type type)
    {
        object message = Activator.CreateInstance(type)!;
        foreach (var field in type.GetFields())
            field.SetValue(message, MakeValue(field.FieldType));
        return message;
    }

    private object MakeValue(Type type)
    {
        // Half of the time a number from 0 to 19, which is likelier to fit something real,
        // otherwise one of the extremes. The casts below cut off what doesn't fit: long.MaxValue
        // becomes -1 as an int.
        long number = random.Next(2) == 0 ? random.Next(20) : Pick(Numbers);
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Int32 => (int)number,
            TypeCode.UInt32 => (uint)number,
            TypeCode.Int64 => number,
            TypeCode.UInt64 => (ulong)number,
            TypeCode.Boolean => number > 2,
            TypeCode.Double => Pick(Amounts),
            TypeCode.String => Pick(Texts),
            _ when type.IsArray => MakeList(type, type.GetElementType()!),
            _ when type.IsGenericType => MakeList(type, type.GenericTypeArguments[0]),
            _ => Make(type),
        };
    }

    private IList MakeList(Type type, Type itemType)
    {
        // Makes 0 to 3 items, so empty lists come up as well. An array has a fixed length and is
        // filled by index, while a list must grow by Add.
        object[] items = [.. Enumerable.Range(0, random.Next(4)).Select(_ => MakeValue(itemType))];
        var list = type.IsArray ? Array.CreateInstance(itemType, items.Length) : (IList)Activator.CreateInstance(type)!;
        for (int i = 0; i < items.Length; i++)
            if (type.IsArray)
                list[i] = items[i];
            else
                list.Add(items[i]);
        return list;
    }

    private T Pick<T>(T[] values) => values[random.Next(values.Length)];
}

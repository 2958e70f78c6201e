using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Finds the result in an answer, whichever of its names and types the message gives it.</summary>
public static class ResultCode
{
    private static readonly ConcurrentDictionary<Type, FieldInfo?> Fields = new();

    /// <summary>0 for success, and for a message that carries no result.</summary>
    public static long Of(object answer) =>
        FieldOf(answer)?.GetValue(answer) switch
        {
            null => 0,
            ulong code => unchecked((long)code),
            var code => Convert.ToInt64(code, CultureInfo.InvariantCulture),
        };

    /// <summary>False for a message that carries no result.</summary>
    public static bool TrySet(object answer, long code)
    {
        if (FieldOf(answer) is not { } field)
            return false;
        field.SetValue(answer, Convert.ChangeType(code, field.FieldType, CultureInfo.InvariantCulture));
        return true;
    }

    private static FieldInfo? FieldOf(object answer) =>
        Fields.GetOrAdd(answer.GetType(), static type => type.GetField("RetCode") ?? type.GetField("result"));
}

using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Finds the result in an answer, whichever of its names and types the message gives it.</summary>
public static class ResultCode
{
    private static readonly ConcurrentDictionary<Type, FieldInfo?> Fields = new();

    /// <summary>0 for success, and for a message that carries no result.</summary>
    public static long Of(object answer)
    {
        var field = Fields.GetOrAdd(answer.GetType(), static type => type.GetField("RetCode") ?? type.GetField("result"));
        return field is null ? 0 : Convert.ToInt64(field.GetValue(answer), CultureInfo.InvariantCulture);
    }
}

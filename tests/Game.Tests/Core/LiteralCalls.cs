using System.Reflection;
using System.Reflection.Emit;

namespace GameTests.Core;

/// <summary>A call in a class's code with those arguments that are literal texts; a property's value stands there as "get_" and its name.</summary>
internal readonly record struct LiteralCall(MethodBase Method, string?[] Arguments)
{
    /// <summary>The literal text that the parameter of that name gets, or null.</summary>
    public string? Argument(string parameter)
    {
        int index = Array.FindIndex(Method.GetParameters(), p => p.Name == parameter && p.ParameterType == typeof(string));
        return index < 0 ? null : Arguments[index];
    }
}

/// <summary>Reads the code of classes for the literal texts that they hand to others.</summary>
internal static class LiteralCalls
{
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    /// <summary>Every call in a class, in its closures and in its asynchronous steps.</summary>
    public static IEnumerable<LiteralCall> In(Type type)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        return type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)).SelectMany(In)
            .Concat(type.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic).SelectMany(In));
    }

    private static IEnumerable<LiteralCall> In(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            yield break;
        var typeArguments = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        // What lies on the stack: the literal, or null for all else. Where a jump leads, it is as it was at the jump.
        var stack = new List<string?>();
        var stackAt = new Dictionary<int, List<string?>>();
        bool isReached = true;
        for (int i = 0; i < code.Length;)
        {
            if (!isReached)
                stack = stackAt.GetValueOrDefault(i) ?? [];
            isReached = true;
            var operation = Codes[code[i] == 0xFE ? BitConverter.ToInt16([code[i + 1], code[i]]) : code[i]];
            i += operation.Size;
            int operand = i + 4 <= code.Length ? BitConverter.ToInt32(code, i) : 0;
            i += operation.OperandType == OperandType.InlineSwitch ? 4 + 4 * operand : SizeOf(operation.OperandType);
            if (operation.OperandType == OperandType.InlineMethod && operation.FlowControl == FlowControl.Call)
            {
                var called = method.Module.ResolveMethod(operand, typeArguments, methodArguments)!;
                string?[] arguments = new string?[called.GetParameters().Length];
                for (int p = arguments.Length - 1; p >= 0; p--)
                    arguments[p] = Pop();
                if (!called.IsStatic && operation != OpCodes.Newobj)
                    Pop();
                if (operation == OpCodes.Newobj || called is MethodInfo info && info.ReturnType != typeof(void))
                    stack.Add(called.Name.StartsWith("get_", StringComparison.Ordinal) ? called.Name : null);
                yield return new LiteralCall(called, arguments);
                continue;
            }
            for (int taken = Count(operation.StackBehaviourPop); taken > 0; taken--)
                Pop();
            for (int given = Count(operation.StackBehaviourPush); given > 0; given--)
                stack.Add(operation == OpCodes.Ldstr ? method.Module.ResolveString(operand) : null);
            if (operation.OperandType == OperandType.ShortInlineBrTarget)
                stackAt[i + (sbyte)code[i - 1]] = [.. stack];
            if (operation.OperandType == OperandType.InlineBrTarget)
                stackAt[i + operand] = [.. stack];
            isReached = operation.FlowControl is not (FlowControl.Branch or FlowControl.Return or FlowControl.Throw);
        }

        string? Pop()
        {
            if (stack.Count == 0)
                return null;
            string? top = stack[^1];
            stack.RemoveAt(stack.Count - 1);
            return top;
        }
    }

    private static int SizeOf(OperandType operand) => operand switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        _ => 4,
    };

    /// <summary>How many values a behaviour such as "Popref_popi_popi" or "Push1_push1" moves.</summary>
    private static int Count(StackBehaviour behaviour) =>
        behaviour is StackBehaviour.Pop0 or StackBehaviour.Push0 or StackBehaviour.Varpop or StackBehaviour.Varpush ? 0 : behaviour.ToString().Split('_').Length;
}

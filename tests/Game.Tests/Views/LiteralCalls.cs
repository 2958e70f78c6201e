using System.Reflection;
using System.Reflection.Emit;

namespace GameTests.Views;

/// <summary>Reads a method's code and tells which literal texts it hands to which parameters of the methods that it calls.</summary>
internal static class LiteralCalls
{
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    /// <summary>Every such text in a class, in its closures and in its asynchronous steps.</summary>
    public static IEnumerable<(ParameterInfo Parameter, string Text)> In(Type type)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        return type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)).SelectMany(In)
            .Concat(type.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic).SelectMany(In));
    }

    private static IEnumerable<(ParameterInfo, string)> In(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code) yield break;
        Type[]? typeArguments = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        Type[]? methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        // What lies on the stack: the literal, or null for all else. Jumps inside of arguments leave it too short, never wrong for long.
        var stack = new List<string?>();
        for (int i = 0; i < code.Length;)
        {
            var operation = Codes[code[i] == 0xFE ? BitConverter.ToInt16([code[i + 1], code[i]]) : code[i]];
            i += operation.Size;
            int operand = i + 4 <= code.Length ? BitConverter.ToInt32(code, i) : 0;
            i += operation.OperandType == OperandType.InlineSwitch ? 4 + 4 * operand : SizeOf(operation.OperandType);
            if (operation.OperandType == OperandType.InlineMethod && operation.FlowControl == FlowControl.Call)
            {
                var called = method.Module.ResolveMethod(operand, typeArguments, methodArguments)!;
                var parameters = called.GetParameters();
                for (int p = parameters.Length - 1; p >= 0; p--)
                    if (Pop() is { } text) yield return (parameters[p], text);
                if (!called.IsStatic && operation != OpCodes.Newobj) Pop();
                if (operation == OpCodes.Newobj || called is MethodInfo info && info.ReturnType != typeof(void)) stack.Add(null);
                continue;
            }
            for (int taken = Count(operation.StackBehaviourPop); taken > 0; taken--) Pop();
            for (int given = Count(operation.StackBehaviourPush); given > 0; given--)
                stack.Add(operation == OpCodes.Ldstr ? method.Module.ResolveString(operand) : null);
        }

        string? Pop()
        {
            if (stack.Count == 0) return null;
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

using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace GameTests;

/// <summary>Who may start a game.</summary>
public sealed partial class GameDriver
{
    /// <summary>
    /// The game lives on the thread that makes it. A helper that is awaited gives its caller another context back, and what the test
    /// then calls would go on in another thread, now and then.
    /// </summary>
    static partial void RefuseAwaitedHelper()
    {
        foreach (var frame in new StackTrace().GetFrames())
        {
            if (frame.GetMethod() is not { DeclaringType: { } type } method || type.Assembly != typeof(GameDriver).Assembly)
                continue;
            if (typeof(IAsyncStateMachine).IsAssignableFrom(type))
                method = FindAsyncMethod(type) ?? method;
            if (method.IsDefined(typeof(FactAttribute)) || (method.IsConstructor && HasTests(type)))
                return;
            if (method.IsDefined(typeof(AsyncStateMachineAttribute)))
                throw new InvalidOperationException($"{method.Name} starts a game and is awaited. Make it a plain method, or start the game in the test.");
        }
    }

    /// <summary>What makes such a class runs its test next, in the same thread.</summary>
    private static bool HasTests(Type type) => type.GetMethods().Any(static method => method.IsDefined(typeof(FactAttribute)));

    private static MethodInfo? FindAsyncMethod(Type machine) =>
        machine.DeclaringType?.GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .FirstOrDefault(method => method.GetCustomAttribute<AsyncStateMachineAttribute>()?.StateMachineType == machine);
}

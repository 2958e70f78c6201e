namespace LocalServer.Requests;

/// <summary>Ends a request that breaks a rule: nothing that it did so far stays, and the player reads the reason.</summary>
public sealed class Refusal(MessageRetCode code) : Exception(code.ToString())
{
    public MessageRetCode Code => code;

    public static void Unless(bool allowed, MessageRetCode code)
    {
        if (!allowed)
            throw new Refusal(code);
    }
}

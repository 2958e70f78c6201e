namespace HotFix.Kestrav;

/// <summary>
/// A request that mustn't get lost: it covers the screen, and is sent again over the next line until the server has answered. The
/// server does it once, however often it arrives.
/// </summary>
/// <param name="request">Its message; the answer has the number after it.</param>
public class SureRequest<T>(MessageID request) where T : class
{
    private const int MillisecondsBetweenTries = 5000;

    private T? waiting;

    /// <summary>Listens for the answer; for the model's RegisterNetListen.</summary>
    /// <param name="refused">Called when the player has been told why it was refused.</param>
    public void Listen<TAnswer>(Action<TAnswer> answered, Action refused) where TAnswer : class, new() =>
        NetworkManager.Answer<TAnswer>(request + 1, answer => Take(() => answered(answer)), answer =>
        {
            if (IsKept((MessageRetCode)ResultCode.Of(answer)))
                SendLater().Forget();
            else
                Take(refused);
        });

    public void Send(T message)
    {
        waiting = message;
        SendAgain();
    }

    /// <summary>For the model's OnReconnected. False when everything has been answered.</summary>
    public bool SendAgain()
    {
        if (waiting is null)
            return false;
        HotFixMode.Network.SendCovered(request, waiting);
        return true;
    }

    /// <summary>For the model's OnRoleLogout.</summary>
    public void Forget() => waiting = null;

    /// <summary>Whether a refusal only means "not now".</summary>
    protected virtual bool IsKept(MessageRetCode code) => false;

    private async Task SendLater()
    {
        var kept = waiting;
        await GameEngine.Current.Scheduler.Delay(MillisecondsBetweenTries);
        if (waiting == kept)
            SendAgain();
    }

    private void Take(Action handle)
    {
        // One that was sent twice is answered twice.
        if (waiting is null)
            return;
        waiting = null;
        handle();
    }
}

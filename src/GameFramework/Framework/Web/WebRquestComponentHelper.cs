namespace GameFramework.Kestrav;

/// <summary>Reads texts through the engine's web access. What it reads when its object ends is dropped.</summary>
public sealed class WebRquestComponentHelper : Component, IWebRequestHelper
{
    public void ReadHttpText(string url, Action<string, bool, string> result) => Read(url, result).Forget();

    private async Task Read(string url, Action<string, bool, string> result)
    {
        var answer = await Engine.Web.ReadText(url);
        if (this.Exists())
            result(url, answer.Succeeded, answer.Succeeded ? answer.Text : answer.Error);
    }
}

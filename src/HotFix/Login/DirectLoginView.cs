namespace HotFix.Kestrav;

/// <summary>The login screen when a platform's SDK signs the player in: nothing to see, it starts at once.</summary>
[UIView("Login")]
public sealed class DirectLoginView(SceneObject sceneObject) : AccountEntryView(sceneObject)
{
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (GlobalVariable.useSDK)
            LoginBySdk().Forget();
    }
}

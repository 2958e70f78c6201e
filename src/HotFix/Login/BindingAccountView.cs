namespace HotFix.Kestrav;

/// <summary>Invites a guest of the platform's SDK to keep the role under an account.</summary>
[UIView("Login")]
public sealed class BindingAccountView : UIView
{
    public BindingAccountView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("bindingBtn", () =>
        {
            OnClickClose(sceneObject);
            HotFixMode.UI.Open<PersonalInformationView>();
        });
    }
}

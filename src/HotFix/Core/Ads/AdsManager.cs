namespace HotFix.Kestrav;

/// <summary>Plays rewarded videos.</summary>
public sealed class AdsManager : GameFrameworkModule
{
    public void OnInit() { }

    public override void OnClose() { }
}

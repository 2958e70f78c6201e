namespace HotFix.Kestrav;

/// <summary>The two switches of a guild's door. Nobody can walk into a guild that he doesn't see, so each switches the other off.</summary>
internal sealed class GuildSwitches
{
    private readonly Toggle hide;
    private readonly Toggle autoJoin;

    public GuildSwitches(Toggle hide, Toggle autoJoin)
    {
        (this.hide, this.autoJoin) = (hide, autoJoin);
        hide.ValueChanged += isOn => SwitchOff(autoJoin, isOn);
        autoJoin.ValueChanged += isOn => SwitchOff(hide, isOn);
    }

    /// <summary>1 for a guild that the list leaves out.</summary>
    public uint Hide => hide.IsOn ? 1u : 0u;

    /// <summary>1 for a guild that takes everybody.</summary>
    public uint AutoJoin => autoJoin.IsOn ? 1u : 0u;

    public void Set(uint hide, uint autoJoin)
    {
        this.hide.SetSilently(hide == 1);
        this.autoJoin.SetSilently(autoJoin == 1 && hide != 1);
    }

    private static void SwitchOff(Toggle other, bool isOn)
    {
        if (isOn)
            other.SetSilently(false);
    }
}

/*
 * Adds to the common bar a health fill with a second layer behind it, a magic fill without one,
 * and a devil's position as text.
 */
using System.Globalization;

namespace HotFix.Kestrav.Battle;

/// <summary>Health, magic, and the position that a devil fights from.</summary>
public sealed class ComplexPlugin(Character ch) : BattlePluginBase(ch)
{
    protected override void OnInit()
    {
        if (FindBar("hpfill") is { } fill && FindBar("hpfloor") is { } floor)
            hpRefershData = new PluginRefershData(fill, floor);
        if (FindBar("mpfill") is { } magic)
            mpRefershData = new PluginRefershData(magic, null);
        BattlePos = EXTool.GetReferceKey<Text>(plugObject, "BattlePos");
        if (ch is LocalHero { heroItem: { } hero })
            Write(hero.pos);
    }

    public override void UpdateCharacterPluginData()
    {
        // Looks the devil up by guid on each call; for a character that isn't a LocalHero, or
        // isn't in the roster, the text stays as it is.
        if (ch is LocalHero { heroItem: { } hero } && HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(hero.guid) is { } devil)
            Write(devil.pos);
    }

    private void Write(long position)
    {
        if (BattlePos.Exists())
            BattlePos.Value = position.ToString(CultureInfo.InvariantCulture);
    }
}

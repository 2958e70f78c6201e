namespace HotFix.Kestrav;

/// <summary>What others add to a devil's attributes. No slot ever falls below 0, and a slot that doesn't exist changes nothing.</summary>
public sealed partial class DevilData
{
    private const int GoldPassive = 1;
    private const int SoulPassive = 2;

    /// <summary>The base values: the table row's own, never to be written.</summary>
    public double[] attributes = NewSlots();

    public double[] goldGrowthAttributes = NewSlots();
    public double[] soulGrowthAttributes = NewSlots();
    public double[] passiveGoldSkillAttributes = NewSlots();
    public double[] passiveSoulSkillAttributes = NewSlots();

    /// <summary>Bonuses of the line-up.</summary>
    public double[] yokeBuffAttributes = NewSlots();

    public double[] handbookAttributes = NewSlots();

    /// <summary>Talents of the evolutions.</summary>
    public double[] zoariumAttributes = NewSlots();

    /// <summary>The line-up's bonuses that act on this devil, kept by whoever gives them.</summary>
    public List<int> curYokeList = [];

    /// <summary>The slots that they wrote.</summary>
    public List<int> curYokeAttrList = [];

    /// <summary>Adds what a passive skill gives; its negative takes it away again.</summary>
    /// <param name="skillType">1 for a skill of gold levels, 2 for one of soul levels.</param>
    public void ChangePassiveSkillAttribute(CharacterAttributeEnum type, double value, int skillType)
    {
        double[]? target = skillType switch { GoldPassive => passiveGoldSkillAttributes, SoulPassive => passiveSoulSkillAttributes, _ => null };
        Write(target, (int)type, value, isAdded: true);
    }

    public void SetYokeBuffAttribute(int index, double value) => Write(yokeBuffAttributes, index, value, isAdded: true);

    /// <summary>Replaces the value of a slot.</summary>
    public void SetHandbookAttributes(int index, double value) => Write(handbookAttributes, index, value, isAdded: false);

    public void SetZoariumAttributes(int index, double value) => Write(zoariumAttributes, index, value, isAdded: true);

    public void ClearYokeBuffAttribute()
    {
        curYokeList.Clear();
        curYokeAttrList.Clear();
        Clear(yokeBuffAttributes);
    }

    public void ClearHandbookAttributes() => Clear(handbookAttributes);

    public void ClearZoariumAttributes() => Clear(zoariumAttributes);

    public void ClearPassiveAttribute() => Clear(passiveGoldSkillAttributes, passiveSoulSkillAttributes);

    /// <summary>Takes what a rebirth takes.</summary>
    public void Reborn()
    {
        item.goldlv = 0;
        Clear(goldGrowthAttributes, passiveGoldSkillAttributes);
    }

    /// <summary>Takes the soul levels and what they brought.</summary>
    public void ResetSoulAttribute()
    {
        item.soullv = 0;
        Clear(soulGrowthAttributes, passiveSoulSkillAttributes);
    }

    /// <summary>Takes over all bonuses of another devil, for a look at what this one would become. Call <see cref="Init"/> afterwards.</summary>
    public void CopyAllAttributes(DevilData target)
    {
        if (target == this)
            return;
        passiveGoldSkillAttributes = AttributesArrayCopy(target.passiveGoldSkillAttributes)!;
        passiveSoulSkillAttributes = AttributesArrayCopy(target.passiveSoulSkillAttributes)!;
        goldGrowthAttributes = AttributesArrayCopy(target.goldGrowthAttributes)!;
        soulGrowthAttributes = AttributesArrayCopy(target.soulGrowthAttributes)!;
        yokeBuffAttributes = AttributesArrayCopy(target.yokeBuffAttributes)!;
        handbookAttributes = AttributesArrayCopy(target.handbookAttributes)!;
        zoariumAttributes = AttributesArrayCopy(target.zoariumAttributes)!;
        MarkStrength();
    }

    public double[]? AttributesArrayCopy(double[]? soureceArray) => soureceArray?.ToArray();

    private static double[] NewSlots() => new double[(int)CharacterAttributeEnum.Count];

    private void Write(double[]? target, int index, double value, bool isAdded)
    {
        if (index is < 0 or >= (int)CharacterAttributeEnum.Count)
            return;
        if (target is not null)
            target[index] = Math.Max(0, isAdded ? target[index] + value : value);
        MarkStrength();
    }

    private void Clear(params ReadOnlySpan<double[]> slots)
    {
        foreach (double[] slot in slots)
            Array.Clear(slot);
        MarkStrength();
    }
}

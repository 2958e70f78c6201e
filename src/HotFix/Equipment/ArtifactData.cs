namespace HotFix.Kestrav;

/// <summary>One artifact of the player, and what it adds to whoever fights.</summary>
public sealed class ArtifactData
{
    private ArtifactModel model = null!;

    /// <summary>The server's record. A newer one takes its place.</summary>
    public EquipItem item = new();

    public ArtifactConfig config = new();

    public ulong Guid => item.Guid;

    public int EquipID => item.EquipID;

    /// <summary>The kind without its quality: only one of each can be worn.</summary>
    public int installID => config.install_id;

    public int strenLv { get => item.StrengthLvl; set => item.StrengthLvl = value; }

    /// <summary>Whether no hammer can make it any better.</summary>
    public bool isStrongest => !model.artifactIntensifyDic.ContainsKey(strenLv + 1);

    /// <summary>Whether it was worn when it was last strengthened: then it is put on again after a repair.</summary>
    public int preStrenIsUse { get; set; }

    public string name => HotFixMode.Localization.Get(Row?.name ?? "");

    public string icon => Row?.icon ?? "";

    /// <summary>The main attribute as cards show it. The percent sign is part of their text.</summary>
    public string finalValueStr
    {
        get
        {
            float value = (float)model.GetFinalValue(this, strenLv);
            return EXTool.GetFloatValue(config.property is 0 or 2 or 4 or 6 or 10 ? value : value / 100, 1);
        }
    }

    /// <summary>What its main attribute adds, in words.</summary>
    public string description => EXTool.Format(Row?.description ?? "", finalValueStr);

    /// <summary>The main attribute in its slot.</summary>
    public double[] mainAttrVal => Sum(sum => model.Values.AddMain(config, strenLv, sum));

    /// <summary>The enchantments, each in its slot.</summary>
    public double[] viceAttrVal => Sum(sum => model.Values.AddEnchantments(item, sum));

    /// <summary>The enchantments one by one. One that the tables don't know is left out.</summary>
    public List<ArtifactLine> Lines => model.GetLines(this);

    /// <summary>The chance to strengthen it once more, such as "35%".</summary>
    public string strenRate => model.artifactIntensifyDic.GetValueOrDefault(strenLv) is { } step
        ? FormattableString.Invariant($"{Math.Round(step.success_rate / 100m, MidpointRounding.AwayFromZero)}%")
        : "";

    /// <summary>What its suit gives at present, whether this piece is worn or not.</summary>
    public double[] suitAttrVal => Sum(sum => model.Values.AddSuit(config.suit, model.WornKinds, sum));

    private TypeObjectConfig? Row => HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(EquipID);

    public void Init(EquipItem _item, ArtifactModel _model)
    {
        (item, model) = (_item, _model);
        config = model.artifactDic.GetValueOrDefault(EquipID) ?? new ArtifactConfig();
    }

    /// <summary>The artifact as it looks at another strengthening level.</summary>
    public ArtifactData At(int level)
    {
        var preview = new ArtifactData();
        preview.Init(new EquipItem { EquipID = EquipID, StrengthLvl = level }, model);
        return preview;
    }

    private static double[] Sum(Action<double[]> add)
    {
        double[] sum = ArtifactValues.NewSum();
        add(sum);
        return sum;
    }
}

using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Which of the player's devils does how much in a fight. Made of the template "UI/Common/DamageRanking", whose keys belong to the
/// object that is handed in. Blows are counted at once; what is seen follows a few times a second, however many there are.
/// </summary>
public sealed class DamageRanking
{
    private const float height = 191;
    private const float BarSeconds = 0.2f;
    private const int Plates = 6;

    private readonly Every refresh = new(0.1f);
    private bool isChanged;

    public DamageRanking(SceneObject host) => InitDevilView(host);

    /// <summary>The devils by their places.</summary>
    public List<DevilHurtItem> devilHurtItemList { get; private set; } = [];

    /// <summary>What all of them have done together.</summary>
    public double totalHurt { get; private set; }

    /// <summary>Books a blow. Somebody who isn't in the ranking changes nothing.</summary>
    public void CalculateDamage(ulong guid, double hurt)
    {
        if (devilHurtItemList.Find(item => item.guid == guid) is not { } item)
            return;
        totalHurt += hurt;
        item.hurt += hurt;
        isChanged = true;
    }

    /// <summary>To be called once a frame.</summary>
    public void OnUpdate()
    {
        if (refresh.HasPassed() && isChanged)
            UpdateRank();
    }

    /// <summary>Shows what was counted, and lets everybody slide to the place that he deserves.</summary>
    public void UpdateRank()
    {
        isChanged = false;
        devilHurtItemList = [.. devilHurtItemList.OrderByDescending(static item => item.hurt)];
        for (int i = 0; i < devilHurtItemList.Count; i++)
        {
            devilHurtItemList[i].index = i;
            UpdateItemDamage(devilHurtItemList[i]);
        }
    }

    private void InitDevilView(SceneObject host)
    {
        var template = EXTool.GetReferceKey(host, "DevilShowItem")!;
        var place = template.Transform.LocalPosition;
        var team = HotFixMode.GameModel.GetModel<CompoundModel>().GetBattleHeros().OrderBy(static hero => hero.pos).ToArray();
        List<Vector2> places = [];
        for (int i = 0; i < team.Length; i++)
        {
            var row = EXTool.Clone(template, i, show: false);
            row.Transform.LocalPosition = new Vector3(place.X, place.Y - i * height, 0);
            places.Add(new Vector2(place.X, place.Y - i * height));
            var item = new DevilHurtItem(row, team[i].guid, i);
            item.WritePlace(i);
            Introduce(row, team[i]);
            // The template shows a sample.
            EXTool.GetReferceKey<UISlicedFilledImage>(row, "ProgressMask")!.fillAmount = 0;
            UpdateItemDamage(item);
            devilHurtItemList.Add(item);
        }
        template.SetActive(false);
        devilHurtItemList.ForEach(item => item.savePosList = places);
        var content = EXTool.GetReferceKey(host, "Content")!;
        content.Transform.SetSize(content.Transform.Width, team.Length * height);
        for (int i = 0; i < Plates; i++)
            EXTool.TrySetActive(EXTool.GetReferceKey(host, FormattableString.Invariant($"plate{i}")), i < team.Length);
    }

    private static void Introduce(SceneObject row, HeroItem hero)
    {
        if (HotFixMode.GameModel.GetModel<PlayerModel>().GetTypeObjectConfigByID(hero.heroid) is { } config)
            EXTool.SetText(row, "Name", HotFixMode.Localization.Get(config.name));
        var card = EXTool.GetReferceKey(row, "DevilFrameItem");
        EXTool.ShowDevilItem(card, hero);
        EXTool.TrySetActive(EXTool.GetReferceKey(card, "GoldLevel"), false);
        if (HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(hero.guid) is { } devil)
            EXTool.SetText(row, "Fight", HotFixMode.Localization.Get("Magic_Vally_36") + devil.fightvalue.ToString(CultureInfo.InvariantCulture));
    }

    private void UpdateItemDamage(DevilHurtItem item)
    {
        float share = totalHurt == 0 ? 0 : (float)(item.hurt / totalHurt);
        EXTool.SetText(item.go, "DamageNumber", HotFixMode.Localization.Get("Magic_Vally_35") + EXTool.GetBigLongNumber(item.hurt));
        EXTool.SetText(item.go, "DamagePercent", FormattableString.Invariant($"{share:0.00%}"));
        EXTool.GetReferceKey<UISlicedFilledImage>(item.go, "ProgressMask")?.FillTo(share, BarSeconds);
    }
}

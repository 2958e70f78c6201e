namespace HotFix.Kestrav;

/// <summary>What a battle drops; the values are those of the currencies.</summary>
public enum DropItemAniType
{
    Gold = 1,
    LingHun = 2,
    MoNeng = 3,
    ZhuanShi = 4,
}

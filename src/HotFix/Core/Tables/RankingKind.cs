namespace HotFix.Kestrav;

/// <summary>Which ranking pays: the kinds of <c>a_type_ranking</c>. Below these stand the arena's divisions, from 1 on.</summary>
public static class RankingKind
{
    public const int Valley = 10;
    public const int Stages = 11;
}

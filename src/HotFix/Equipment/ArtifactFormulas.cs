/*
 * Reckons the prices of repairing, strengthening and washing an artifact, and the value at which
 * an enchantment earns a star. Most prices join two rows, one for the artifact's grade and one for
 * its quality, with parameters that are largely ten-thousandths. If either row is missing, such a
 * price is 0.
 */
namespace HotFix.Kestrav;

using static GameParameter;

/// <summary>What work on artifacts costs, reckoned alike by the game and its server from the default parameters.</summary>
public sealed class ArtifactFormulas(IReadOnlyList<ArtifactIntensifyExpendConfig> prices, IReadOnlyDictionary<int, int> parameters)
{
    private const int ByGrade = 1;
    private const int ByQuality = 2;

    public double RepairInDiamonds(int level) => parameters[RepairDiamonds] * (level + 1);

    /// <summary>
    /// The rows are multiplied, and level + 1 makes even level 0 pay one step. With a parameter of
    /// 5000, level 1 and rows of 10 and 3: (0.5 * 2 + 1) * 30 = 60.
    /// </summary>
    public double RepairInAnima(ArtifactConfig artifact, int level) => Find(artifact) is var (grade, quality)
        ? MathF.Floor(((parameters[RepairAnima] / 10000f * (level + 1)) + 1) * (grade.object_12 * quality.object_12)) : 0;

    /// <summary>
    /// Counts the plain level, unlike the repair, so level 0 costs just the product of the two
    /// rows.
    /// </summary>
    public double StrengthenInMagina(ArtifactConfig artifact, int level) => Find(artifact) is var (grade, quality)
        ? MathF.Floor(((parameters[StrengthenMagina] / 10000f * level) + 1) * (grade.object_3 * quality.object_3)) : 0;

    /// <summary>
    /// Here the rows are added and the level's share stands apart from them: with 20000, level 3
    /// and rows of 2 and 1, 6 + 3 = 9.
    /// </summary>
    public double StrengthenInStones(ArtifactConfig artifact, int level) => Find(artifact) is var (grade, quality)
        ? MathF.Floor((parameters[StrengthenStones] / 10000f * level) + (grade.object_11 + quality.object_11)) : 0;

    /// <param name="locked">How many of the enchantments stay as they are.</param>
    public double WashInDiamonds(ArtifactConfig artifact, int locked) => Find(artifact) is var (grade, quality)
        ? Wash(artifact, locked, grade.enchant_4, quality.enchant_4, parameters[WashDiamonds], parameters[WashDiamondsForLocked]) : 0;

    /// <param name="locked">How many of the enchantments stay as they are.</param>
    public double WashInMagina(ArtifactConfig artifact, int locked) => Find(artifact) is var (grade, quality)
        ? Wash(artifact, locked, grade.enchant_3, quality.enchant_3, parameters[WashMagina], parameters[WashMaginaForLocked]) : 0;

    /// <summary>From which value on an enchantment of an artifact of this grade has a star.</summary>
    public int GetStarValue(ArtifactEnchantConfig enchantment, int grade) =>
        (int)(parameters[StarShare] / 10000f * enchantment.gradeMaxs[Math.Clamp(grade, 1, enchantment.gradeMaxs.Length) - 1]);

    private float Wash(ArtifactConfig artifact, int locked, int grade, int quality, int factor, int ratio)
    {
        // Whole-number division, so multiplying comes first. Grade 1 adds the full quality part,
        // higher grades less: with 4 grades, artifact grade 3, grade part 20 and quality part 5,
        // 20 + 10 / 4 = 22.
        int start = grade + ((parameters[WashGrades] + 1 - artifact.grade) * quality / parameters[WashGrades]);
        // Each locked enchantment multiplies the price by the ratio once more; with none locked
        // the power is 1.
        return MathF.Floor(MathF.Pow(ratio / 10000f, locked) * factor * start);
    }

    /// <summary>
    /// Null when either row is missing. The callers' pattern "is var (grade, quality)" does not
    /// match null, which leads them to 0.
    /// </summary>
    private (ArtifactIntensifyExpendConfig Grade, ArtifactIntensifyExpendConfig Quality)? Find(ArtifactConfig artifact)
    {
        var grade = prices.FirstOrDefault(row => row.type == ByGrade && row.extension_type == artifact.grade);
        var quality = prices.FirstOrDefault(row => row.type == ByQuality && row.extension_type == artifact.quality);
        return grade is null || quality is null ? null : (grade, quality);
    }
}

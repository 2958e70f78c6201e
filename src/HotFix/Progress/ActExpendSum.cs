using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The page of an activity that rewards spending. It tells of one item that counts, or of two.</summary>
internal sealed class ActExpendSum(SceneObject page, ActivityData activity) : CommonActViewBase(page, activity)
{
    protected override string GetProgressDesc(ActivityRecord record)
    {
        object[] values = [.. record.Rows.DistinctBy(static row => row.Counted).SelectMany(row => (object[])[row.Spent.ToString(CultureInfo.InvariantCulture), GetName(row.Counted)])];
        return values.Length switch
        {
            2 => EXTool.Format("Activities_Progress4_1", values),
            4 => EXTool.Format("Activities_Progress4_2", values),
            _ => "",
        };
    }

    private string GetName(int id) => mPlayerModel.GetTypeObjectConfigByID(id) is { } item ? EXTool.GetObjectName(item) : "";
}

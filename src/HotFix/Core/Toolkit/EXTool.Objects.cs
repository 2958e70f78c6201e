/*
 * Picks at most one value for an item's text by the row's call column, from the player model, the
 * artifact model or another localized text, then looks up the text's key.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The names and descriptions of items, with their placeholders filled as the table says.</summary>
public static partial class EXTool
{
    private const string MinutesCall = "2";
    private const string ArtifactCall = "38";

    public static string GetObjectName(TypeObjectConfig item) => GetObjectText(item, item.name, item.name_call);

    public static string GetObjectDescription(TypeObjectConfig item) => GetObjectText(item, item.description, item.description_call);

    private static string GetObjectText(TypeObjectConfig item, string key, string call)
    {
        // An ID absent from either dictionary yields null, not 0. Dividing by a double keeps
        // fractions: a time of 90 gives 1.5.
        object? value = call switch
        {
            MinutesCall => HotFixMode.GameModel.GetModel<PlayerModel>().functionDic.GetValueOrDefault(item.ID)?.time / 60.0,
            ArtifactCall => HotFixMode.GameModel.GetModel<ArtifactModel>().artifactDic.GetValueOrDefault(item.ID)?.base_value / 100.0,
            _ => int.TryParse(call, CultureInfo.InvariantCulture, out int number) && number >= TextKeyAttribute.FirstCallText
                ? HotFixMode.Localization.Get("text_call_" + call)
                : null,
        };
        // Without a value the text keeps any placeholder unfilled; Format takes the key, not the
        // text, because it does the lookup itself.
        return value is null ? HotFixMode.Localization.Get(key) : Format(key, value);
    }
}

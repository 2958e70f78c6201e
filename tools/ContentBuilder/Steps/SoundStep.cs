using ContentBuilder.Building;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>Plays the recipes below Audio/ into sounds: "denglu.mp3.txt" becomes the clip that the game asks for as "denglu.mp3".</summary>
internal sealed class SoundStep : IContentStep
{
    public void Plan(ContentPlan plan)
    {
        string[] code = plan.Code("tools/ContentBuilder/Sound", "src/Engine/Audio/Packing");
        string? jingle = plan.HasShortMusic ? plan.Files("Audio/Ui", "*.txt")[0] : null;
        foreach (string file in plan.Files("Audio", "*.txt"))
        {
            string path = Path.GetRelativePath(plan.Root, file).Replace('\\', '/')[..^".txt".Length];
            string played = path.StartsWith("Audio/Bgm/", StringComparison.Ordinal) ? jingle ?? file : file;
            plan.Add(new ContentItem(path, AssetReader.Sound, plan.Digest([played, .. code]), () => new BuiltContent(SoundBuilder.Build(played))));
        }
    }
}

using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>Ships the game logic's code module with its signature, and its symbols when this is a debug build.</summary>
internal sealed class GameLogicStep(SigningKey key) : IContentStep
{
    public void Plan(ContentPlan plan)
    {
        string module = typeof(HotFix.Kestrav.TableCatalog).Assembly.Location;
        byte[] code = File.ReadAllBytes(module);
        Add(plan, "HotFix.dll.bytes", module, () => code);
        Add(plan, "HotFix.dll.sig.bytes", module, () => key.Sign(code));
#if DEBUG
        string symbols = Path.ChangeExtension(module, ".pdb");
        if (File.Exists(symbols))
            Add(plan, "HotFix.pdb.bytes", symbols, () => File.ReadAllBytes(symbols));
#endif
    }

    private void Add(ContentPlan plan, string name, string source, Func<byte[]> read) =>
        plan.Add(new ContentItem("HotFix/" + name, AssetReader.Text, plan.Digest([source], name, key.PublicKey), () => new BuiltContent(read())));
}

using System.Reflection;
using Xunit.Sdk;

namespace EngineTests;

/// <summary>A test that writes Chinese. It is left out where no font can, as on a new machine.</summary>
public sealed class ChineseFactAttribute : FactAttribute
{
    public ChineseFactAttribute() => Skip = ChineseDataAttribute.WhyNot;
}

/// <summary>A case that is written in Chinese.</summary>
public sealed class ChineseDataAttribute : DataAttribute
{
    private readonly object[] data;

    public ChineseDataAttribute(params object[] data) => (this.data, Skip) = (data, WhyNot);

    internal static string? WhyNot { get; } = FontBook.CanWrite('恶') ? null : "No font here has Chinese letters. Debian's package fonts-noto-cjk brings them.";

    public override IEnumerable<object[]> GetData(MethodInfo testMethod) => [data];
}

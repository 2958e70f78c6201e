namespace GameFramework.Kestrav;

public static partial class EXTool
{
    /// <summary>The byte that scrambles bundles. It comes from the program's settings and must be the one they were built with.</summary>
    public static byte key = 0x5A;

    /// <summary>Scrambles the bytes in place; a second time restores them.</summary>
    public static void Encypt(ref byte[] targetData)
    {
        for (int i = 0; i < targetData.Length; i++)
            targetData[i] ^= key;
    }

    /// <summary>Scrambles every file below the folder in place, except those with ".txt" or ".meta" anywhere in their path.</summary>
    public static void EncyptDirectory(string directory)
    {
        foreach (string file in Directory.GetFiles(directory, "*", SearchOption.AllDirectories))
        {
            if (file.Contains(".meta", StringComparison.Ordinal) || file.Contains(".txt", StringComparison.Ordinal))
                continue;
            byte[] bytes = File.ReadAllBytes(file);
            Encypt(ref bytes);
            File.WriteAllBytes(file, bytes);
        }
    }
}

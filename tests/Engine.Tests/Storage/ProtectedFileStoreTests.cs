namespace EngineTests;

public sealed class ProtectedFileStoreTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-secrets-").FullName;

    private string FilePath => Path.Combine(folder, "secrets");

    private string KeyPath => Path.Combine(folder, "key");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_secret_comes_back_but_stands_nowhere_in_the_clear()
    {
        new ProtectedFileStore(FilePath, KeyPath).Set("password", "hunter2");

        Assert.Equal("hunter2", new ProtectedFileStore(FilePath, KeyPath).Get("password"));
        Assert.DoesNotContain("hunter2", File.ReadAllText(FilePath));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(KeyPath) | File.GetUnixFileMode(FilePath));
    }

    [Fact]
    public void A_store_changed_by_somebody_else_is_read_as_empty()
    {
        var store = new ProtectedFileStore(FilePath, KeyPath);
        store.Set("password", "hunter2");
        byte[] bytes = File.ReadAllBytes(FilePath);
        bytes[^1] ^= 1;
        File.WriteAllBytes(FilePath, bytes);

        Assert.Null(store.Get("password"));
    }
}

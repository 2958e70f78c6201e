namespace EngineTests;

public sealed class SettingsStoreTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-settings-").FullName;

    private string FilePath => Path.Combine(folder, "settings.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Values_of_each_kind_survive_a_restart()
    {
        var store = new SettingsStore(FilePath);
        store.SetInt("fps", 60);
        store.SetFloat("volume", 1);
        store.SetString("account", "Füchsin \"火\"");
        store.SetInt("gone", 1);
        store.Delete("gone");

        var again = new SettingsStore(FilePath);

        Assert.Equal(60, again.GetInt("fps"));
        Assert.Equal(1f, again.GetFloat("volume"));
        Assert.Equal(0, again.GetInt("volume"));
        Assert.Equal("Füchsin \"火\"", again.GetString("account"));
        Assert.False(again.Has("gone"));
    }

    [Fact]
    public void Half_a_character_costs_one_setting_and_not_the_start()
    {
        File.WriteAllText(FilePath, """{ "name": "Nan \ud83d", "fps": 60 }""");

        var store = new SettingsStore(FilePath);

        Assert.Equal(("", 60), (store.GetString("name"), store.GetInt("fps")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"fps\": 6")]
    [InlineData("[1, 2]")]
    [InlineData("{\"fps\": 1, \"fps\": 2}")]
    public void A_damaged_file_gives_way_to_the_last_good_copy(string damage)
    {
        var store = new SettingsStore(FilePath);
        store.SetInt("fps", 30);
        store.SetInt("fps", 60);
        File.WriteAllText(FilePath, damage);

        var again = new SettingsStore(FilePath);

        Assert.Equal(30, again.GetInt("fps"));
        Assert.Equal(damage, File.ReadAllText(FilePath + ".damaged"));
    }
}

using System.Collections;
using System.Reflection;

namespace GameTests.Login;

public sealed class ForgottenRoleTests : IAsyncLifetime
{
    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync() => await server.DisposeAsync();

    /// <summary>Mails, guild and tasks of one role must not wait for the next, whatever model a feature brings.</summary>
    [Fact]
    public void After_a_logout_every_model_is_as_it_was_before_the_first_login()
    {
        string[] fresh;
        using (var game = new GameDriver(server.Ports))
        {
            game.WaitForView("LoginView");
            game.WaitUntil(static () => HotFixMode.GameModel.GetModel<ChatModel>().noticeDataList.Count > 0, "the notices, which are for everybody, have come");
            fresh = ReadModels();
        }

        using var playing = new PlayingGame(server);
        playing.Game.Hand.Seconds(5);
        HotFixMode.GameModel.GetModel<AccountModel>().SendRoleLogout();
        playing.Game.WaitForView("LoginView");

        Assert.Equal([], ReadModels().Except(fresh));
    }

    /// <summary>What each model holds, a line a field. Account and player are left out: they remember who played last.</summary>
    private static string[] ReadModels()
    {
        var lines = new List<string>();
        HotFixMode.GameModel.Each(model =>
        {
            if (model is AccountModel or PlayerModel)
                return;
            foreach (var field in model.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                lines.Add($"{model.GetType().Name}.{field.Name}: {Describe(field.GetValue(model))}");
        });
        return [.. lines];
    }

    private static string Describe(object? value) => value switch
    {
        null => "nothing",
        ICollection list => $"{list.Count} entries",
        string or ValueType => value.ToString()!,
        _ => "something",
    };
}

using GameFramework.Kestrav;
using LocalServer.Devils;
using LocalServer.Player;
using EXTool = HotFix.Kestrav.EXTool;

namespace GameTests.Devils;

/// <summary>The windows in which devils are used up, or hand something over, for the good of another.</summary>
public sealed class ExchangeTests : IAsyncLifetime
{
    private const int Guardian = 101001;
    private const int Other = 102001;

    private TestServer server = null!;
    private ulong roleId;

    private static DevilModel Devils => HotFixMode.GameModel.GetModel<DevilModel>();

    public async Task InitializeAsync()
    {
        server = await TestServer.StartAsync();
        var (client, role) = server.Play("Nan");
        client.Dispose();
        roleId = role.RoleID;
        await server.ChangeAsync(roleId, static role =>
        {
            var roster = role.Get<Roster>();
            for (int i = 0; i < 9; i++)
                roster.Add(Guardian).goldlv = i;
            roster.Add(Other).awakelv = 3;
            (roster.Units[0].pos, roster.Units[8].islock) = (1, 1);
            foreach (var money in new[] { EItemType.EIT_MONEY_MAGICKA, EItemType.EIT_MONEY_DIAMOND, (EItemType)CoinEnum.AwakeningStone })
                Money.Earn(role, money, 1e5);
            role.Get<Profile>().BestStage = 64;
        });
    }

    public async Task DisposeAsync() => await server.DisposeAsync();

    [Fact]
    public void A_devil_wakes_up_by_a_bath_of_others()
    {
        using var playing = Play();
        var hand = playing.Game.Hand;
        HotFixMode.UI.Open<DevilAwakeView>(Devils.GetDevil(1));
        var window = playing.Game.WaitForView("DevilAwakeView");
        hand.Seconds(0.5);
        hand.SavePicture("/tmp/x_awake0.png");
        var cells = Cells(window, "awakebottom");
        hand.Click(cells.GetCell(0)!);
        hand.Click(cells.GetCell(1)!);
        hand.Seconds(0.5);
        hand.SavePicture("/tmp/x_awake1.png");
        hand.Click(window.Widget("btn"));
        var dialog = playing.Game.WaitForView("DialogOKCancelView");
        hand.Seconds(0.5);
        hand.SavePicture("/tmp/x_awake2.png");
        hand.Click(dialog.Widget("confrimbtn"));
        playing.Game.WaitForView("DevilAwakeSuccessView");
        hand.Seconds(0.4);
        hand.SavePicture("/tmp/x_awake3.png");
        hand.Seconds(1.1);
        hand.SavePicture("/tmp/x_awake4.png");
        hand.Seconds(1.6);
        hand.SavePicture("/tmp/x_awake5.png");
    }

    private PlayingGame Play() => new(server, change: static settings => settings.UnlockAllFunctions = true);

    private static UICircularScrollView Cells(SceneObject window, string panel) =>
        window.Widget(panel).Widget("Scroll View").GetComponent<UICircularScrollView>()!;
}

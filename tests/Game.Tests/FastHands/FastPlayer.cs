using System.Numerics;
using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.FastHands;

/// <summary>
/// Presses whatever he sees, faster than the game can answer. Most goes wrong where two things meet, so the line fails him while he has
/// something in the hand, just as the game dozes off, or as it offers him to give up. The seed decides everything; what he does is told
/// in words.
/// </summary>
internal sealed class FastPlayer(GameDriver game, TestServer server, ulong role, int seed, Action<string> tell)
{
    /// <summary>They end the game.</summary>
    private static readonly string[] Exits = ["quitGameBtn", "repairBtn"];

    private readonly Random dice = new(seed);
    private readonly HashSet<string> known = [];

    /// <summary>Does one thing, and in the same moment something may happen to the line.</summary>
    public void Act()
    {
        Action act = dice.Next(20) switch
        {
            0 => LookAway,
            1 when HotFixMode.UI.isMainView() => ChooseLanguage,
            < 5 => PressBack,
            < 7 => () => Wait(dice.NextDouble() * 4),
            < 10 => Drag,
            _ => PressAnything,
        };
        act();
        if (dice.Next(3) == 0)
            Suffer();
        // Often the next thing comes in the same moment, too.
        Wait(Math.Pow(dice.NextDouble(), 4));
    }

    /// <summary>Leaves everything until the back key asks on the main screen whether he wants to leave the game too.</summary>
    public void GoHome()
    {
        tell("He wants to go home.");
        DozeOffAfter(3600);
        for (int tries = 0; tries < 60; tries++)
        {
            Wait(1);
            if (Find("DialogOKCancelView", "quitGameBtn") is not null)
            {
                PressBack();
                Wait(0.5);
                if (game.FindView("MainView") is not null)
                    return;
            }
            else if ((Find("LoginView", "LoginBtn") ?? Find("LoginView", "AccountLoginImage")) is not null)
            {
                tell("He logs in.");
                game.Knock("LoginBtn", "Nan", "secret");
                game.WaitForMainScreen();
            }
            else if (Find("DialogOKCancelView", "confrimbtn") is { } yes)
                Press(yes);
            // Some windows want an answer, and a nap wants a touch.
            else if (FindControls().Count == 0 || (tries % 4 == 3 && !HotFixMode.UI.IsHome))
                PressAnything();
            else
                PressBack();
        }
        Assert.Fail("He never gets home.");
    }

    private void Suffer()
    {
        Action[] troubles = [BreakLine, BreakLine, HireElsewhere, PlayElsewhere, RestartServer, BearSilence];
        troubles[dice.Next(troubles.Length)]();
    }

    private void BreakLine()
    {
        tell("The line breaks.");
        GameDriver.BreakLine();
    }

    private void PlayElsewhere()
    {
        tell("Somebody else plays the role for a moment.");
        server.Play("Nan").Client.Dispose();
    }

    private void HireElsewhere()
    {
        BreakLine();
        PlayElsewhere();
        int place = dice.Next(1, 6), devil = 101001 + dice.Next(4) * 1000, money = dice.Next(1, Wallet.Kinds + 1);
        tell($"There a new devil takes position {place}.");
        server.Change(role, there =>
        {
            there.Get<Roster>().Units.ForEach(unit => unit.pos = unit.pos == place ? 0 : unit.pos);
            there.Get<Roster>().Add(devil).pos = place;
            there.Get<Wallet>().Amounts[money] += 1000;
        });
    }

    private void RestartServer()
    {
        tell("The server stops.");
        server.StopNow();
        GoOn();
        server.StartNow();
        BearSilence();
    }

    private void BearSilence()
    {
        tell("The server is silent.");
        game.WaitsForServer = false;
        var other = Task.CompletedTask;
        using (server.FallSilent())
        {
            if (dice.Next(3) == 0)
                other = Task.Run(PlayElsewhere);
            GoOn();
        }
        other.GetAwaiter().GetResult();
        game.WaitsForServer = true;
        tell("It answers.");
    }

    /// <summary>The hands don't rest while the server is away, be it for a moment or until the game offers to give up.</summary>
    private void GoOn()
    {
        double left = dice.Next(3) == 0 ? 40 : dice.NextDouble() * 2;
        while (left > 0)
        {
            double pause = dice.NextDouble() * 2;
            Wait(pause);
            left = game.FindView("ReconnectDialogView") is null ? left - pause : 0;
            PressAnything();
        }
    }

    private static void DozeOffAfter(int seconds)
    {
        LoginSteps.Player.defaultParam[GameParameter.ShortIdleTime] = seconds;
        HotFixMode.OfflineMask.SetCurrentOfflineMaskSelect(1);
    }

    private void ChooseLanguage()
    {
        tell("He wants another language.");
        HotFixMode.UI.Open<LanguageSelectView>();
    }

    /// <summary>Touches nothing until the game has just dozed off, or nearly.</summary>
    private void LookAway()
    {
        tell("He looks away.");
        DozeOffAfter(5);
        Touch(Vector2.Zero);
        Wait(5 + (dice.Next(14) - 6) * EngineDriver.FrameTime);
    }

    /// <summary>Where there is nothing to press he knocks twice, which wakes a game that has dozed off.</summary>
    private void PressAnything()
    {
        var controls = FindControls();
        if (controls.Count == 0)
        {
            Touch(Vector2.Zero);
            Touch(Vector2.Zero);
            return;
        }
        var first = Choose(controls);
        Press(dice.Next(8) switch
        {
            0 => [first, first, first],
            1 => [first, first],
            2 => [first, Choose(controls)],
            _ => [first],
        });
    }

    private void Press(params SceneObject[] controls)
    {
        tell($"He presses {string.Join(" and ", controls.Select(Describe))}.");
        foreach (var point in Array.ConvertAll(controls, game.Hand.GetPoint))
        {
            Touch(point);
            game.Hand.Frames(dice.Next(8));
        }
    }

    private void Touch(Vector2 point)
    {
        var pointer = game.Hand.Engine.Pointer;
        pointer.Move(point);
        pointer.Press(point);
        pointer.Release(point);
        game.Hand.Frames(2);
    }

    /// <summary>Takes something elsewhere, and the line may fail him while he has it in the hand.</summary>
    private void Drag()
    {
        var controls = FindControls();
        if (controls.Count == 0)
            return;
        var (held, target) = (Choose(controls), controls[dice.Next(controls.Count)]);
        tell($"He drags {Describe(held)} to {Describe(target)}.");
        var (from, to) = (game.Hand.GetPoint(held), game.Hand.GetPoint(target));
        game.Hand.Engine.Pointer.Move(from);
        game.Hand.Engine.Pointer.Press(from);
        game.Hand.Frames();
        game.Hand.MovePointer(to, 4);
        if (dice.Next(3) == 0)
        {
            (dice.Next(2) == 0 ? (Action)BreakLine : PlayElsewhere)();
            Wait(dice.NextDouble());
        }
        game.Hand.Release();
    }

    private void PressBack()
    {
        tell("He presses the back key.");
        game.Hand.Engine.PressBack();
    }

    private void Wait(double seconds)
    {
        game.Hand.Seconds(seconds);
        server.Clock.Now += TimeSpan.FromSeconds(seconds);
    }

    /// <summary>What is new to him draws him on.</summary>
    private SceneObject Choose(List<SceneObject> controls)
    {
        var unknown = controls.FindAll(control => !known.Contains(Describe(control)));
        var from = unknown.Count > 0 && dice.Next(4) > 0 ? unknown : controls;
        var chosen = from[dice.Next(from.Count)];
        known.Add(Describe(chosen));
        return chosen;
    }

    /// <summary>Everything that he sees and can reach, in an order that doesn't depend on what was loaded first.</summary>
    private List<SceneObject> FindControls() =>
        [.. game.Hand.Root.GetComponentsInChildren<IPointerClick>(includeInactive: false).Cast<Component>().Select(static control => control.Owner)
            .Where(control => !Exits.Contains(control.Name) && IsWithinReach(control)).OrderBy(Describe, StringComparer.Ordinal)];

    /// <summary>The control of that view, if he sees and can reach it.</summary>
    private SceneObject? Find(string view, string key) => game.FindView(view)?.Widget(key) is { } control && IsWithinReach(control) ? control : null;

    /// <summary>Nothing covers what lies beside the screen, but nobody can press there.</summary>
    private bool IsWithinReach(SceneObject control) => game.Hand.Engine.DrawList.IsWithinReach(control)
        && game.Hand.GetPoint(control) is var point && Vector2.Clamp(point, Vector2.Zero, Screen.Size) == point;

    private static string Describe(SceneObject control)
    {
        var names = new Stack<string>();
        for (var part = control; part.Parent is not null; part = part.Parent)
            names.Push(part.Name.Replace("(Clone)", "", StringComparison.Ordinal));
        return string.Join('/', names);
    }
}

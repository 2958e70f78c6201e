/*
 * Checks how GameFrameworkMode makes, ticks and closes its modules, and whom an EventManager calls
 * when handlers come and go. The modules here write each tick and closing into the static list of
 * Recorder, and the handlers note their own calls, so the tests compare whole sequences and not
 * only counts.
 */
namespace GameTests.Framework;

using GameFramework.Kestrav;

public sealed class ModuleAndEventTests
{
    [Fact]
    public void Modules_are_made_once_ticked_in_order_and_all_closed_even_when_one_fails()
    {
        // The list is static, so a new one is set before the first module is made.
        var calls = Recorder.Calls = [];

        Assert.Same(GameFrameworkMode.GetModule<Second>(), GameFrameworkMode.GetModule<Second>());
        GameFrameworkMode.GetModule<First>();
        GameFrameworkMode.Update();
        // Both modules throw when they close, yet both closings are noted and no exception comes
        // out of ShutDown.
        GameFrameworkMode.ShutDown();
        // Adds nothing to the list, as closed modules are no longer ticked.
        GameFrameworkMode.Update();

        // The constructor of Second asks for First, which therefore stands before it.
        Assert.Equal(["First", "Second", "First closed", "Second closed"], calls);
    }

    [Fact]
    public void A_raise_calls_the_handlers_that_stood_when_it_began()
    {
        var bus = new EventManager();
        var calls = new List<string>();
        void Late(object? sender, IEventArgs? args) => calls.Add("late");
        void Once(object? sender, IEventArgs? args)
        {
            calls.Add("once");
            // Changes the subscriptions in the middle of a raise. Late is still called this time
            // and Once isn't called again; the next raise finds only Once.
            bus.RemoveListener<Args>(Once);
            bus.RemoveListener<Args>(Late);
            bus.AddListener<Args>(Once);
        }
        bus.AddListener<Args>(Once);
        bus.AddListener<Args>(Late);

        bus.Trigger(this, new Args());
        Assert.Equal(["once", "late"], calls);
        bus.Trigger<OtherArgs>(this);
        bus.Trigger<Args>(this);
        Assert.Equal(["once", "late", "once"], calls);
    }

    [Fact]
    public void Removing_a_handler_takes_its_last_subscription()
    {
        var bus = new EventManager();
        string calls = "";
        void A(object? sender, IEventArgs? args) => calls += "A";
        void B(object? sender, IEventArgs? args) => calls += "B";
        // Of A, B, A the last goes, which leaves "AB". Taking the first would leave "BA".
        foreach (var handler in new Action<object?, IEventArgs?>[] { A, B, A })
            bus.AddListener<Args>(handler);

        bus.RemoveListener<Args>(A);
        bus.Trigger(null, new Args());

        Assert.Equal("AB", calls);
    }

    private sealed class Args : GameEventArgs<Args>;

    private sealed class OtherArgs : GameEventArgs<OtherArgs>;

    private abstract class Recorder : GameFrameworkModule, IUpdate
    {
        public static List<string> Calls { get; set; } = [];

        public void OnUpdate() => Calls.Add(GetType().Name);

        public override void OnClose()
        {
            Calls.Add(GetType().Name + " closed");
            throw new InvalidOperationException("a module that can't close");
        }
    }

    private sealed class First : Recorder;

    private sealed class Second : Recorder
    {
        public Second() => GameFrameworkMode.GetModule<First>();
    }
}

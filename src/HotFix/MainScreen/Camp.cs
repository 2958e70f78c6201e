/*
 * Fills the numbered places of a view with figures that speak when tapped. The constructor
 * collects the places once; Gather can run again whenever the units change, and reseats everybody
 * from the models' current state. GetDevils supplies the player's own units, Friends fills up a
 * small round, and Seat ties each figure to Speak. All speakers share one bubble, so a new speaker
 * takes it from the last.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// The devils around the fire of the main screen: those in front first, then the others. While there are only a few, friends keep
/// them company. Whoever is touched has something to say.
/// </summary>
public sealed class Camp
{
    private const int Company = 3;
    private const float SpeechSeconds = 2.6f;
    private const float SpeechHeight = 200;
    private const float SpeechReach = 240;
    private const string Cheer = "win";
    private const string Idle = "idle";

    /// <summary>Who comes when the player has nobody yet, with what they say.</summary>
    private static readonly (string Figure, string Word)[] Friends =
        [("102002", "head_word_10007"), ("100002", "head_word_10003"), ("100004", "head_word_10004")];

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly List<SceneObject> places = [];
    private readonly SceneObject bubble;
    private readonly SceneObject view;

    public Camp(SceneObject view)
    {
        this.view = view;
        bubble = EXTool.GetReferceKey(view, "bubble")!;
        // Places are looked up as place0, place1 and so on; the first gap in the numbers ends the
        // search.
        while (EXTool.GetReferceKey(view, FormattableString.Invariant($"place{places.Count}")) is { } place)
            places.Add(place);
    }

    /// <summary>Puts everybody in place.</summary>
    public void Gather()
    {
        var guests = GetDevils().Take(places.Count).ToList();
        // One devil gets two friends. With five, Take receives -2 and adds nobody.
        guests.AddRange(Friends.Take(Company - guests.Count));
        for (int i = 0; i < places.Count; i++)
        {
            // Hides places that an earlier, larger round may have filled.
            places[i].SetActive(i < guests.Count);
            if (i < guests.Count)
                Seat(places[i], guests[i]);
        }
    }

    private IEnumerable<(string Figure, string Word)> GetDevils()
    {
        var compound = HotFixMode.GameModel.GetModel<CompoundModel>();
        var characters = HotFixMode.GameModel.GetModel<CharacterModel>();
        // The guid picks the line, so a unit says the same at each gathering while the list keeps
        // its length: guid 23 with 10 rows gives row 3. The list must not be empty.
        var words = playerModel.headIconConfigs;
        // Position 0 means not placed, which keeps those in battle from being listed twice. Units
        // without a config are skipped and use up no place.
        foreach (var hero in compound.battleHero.Values.Concat(compound.heroes.Values.Where(static hero => hero.pos == 0)))
            if (characters.GetCharcterConfig(hero.heroid) is { } row)
                yield return (row.path, words[(int)(hero.guid % (ulong)words.Count)].talk);
    }

    private void Seat(SceneObject place, (string Figure, string Word) guest)
    {
        var figure = EXTool.GetReferceKey(place, "figure");
        EXTool.LoadSkeletonIcon(figure, guest.Figure);
        // Assigned, not added, so seating again replaces the former guest's words. The player is
        // looked up at the tap, not while seating.
        UIEventListener.Get(figure!, "tips.wav").onClick = _ => Speak(place, figure?.GetComponent<SkeletonGraphic>()?.Player, guest.Word);
    }

    private void Speak(SceneObject place, SkeletonPlayer? player, string word)
    {
        if (player is not null)
        {
            player.SetAnimation(0, Cheer, loop: false);
            player.Completed += Calm;
        }
        EXTool.SetText(view, "bubbleText", HotFixMode.Localization.Get(word));
        var spot = place.Transform.AnchoredPosition;
        // Hidden first, so that it springs up anew for the next speaker.
        bubble.SetActive(false);
        // Sideways the bubble stays within the reach: a place at (300, 50) puts it at (240, 250).
        bubble.Transform.AnchoredPosition = new Vector2(Math.Clamp(spot.X, -SpeechReach, SpeechReach), spot.Y + SpeechHeight);
        bubble.SetActive(true);
        bubble.Sequence().Wait(SpeechSeconds).Call(() => bubble.SetActive(false));
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_FRIEND);

        void Calm(SkeletonTrack track)
        {
            // Detaches itself before the looping idle starts, so that later completions don't call
            // it again.
            player.Completed -= Calm;
            player.SetAnimation(0, Idle, loop: true);
        }
    }
}

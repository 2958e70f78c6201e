using System.Globalization;
using System.Numerics;
using ContentBuilder;
using ContentBuilder.Drawing;

namespace Bench;

/// <summary>
/// What the game shows most of the time, made of its own scene and templates: a fight of six against six, a full merge board, and
/// the main screen around them.
/// </summary>
internal sealed class BattleScene : IDisposable
{
    private const int Board = 24;
    private const int Columns = 8;
    private const int KindsOnBoard = 10;

    /// <summary>Somebody hits somebody else this often, and now and then it is a skill.</summary>
    private const double SecondsBetweenHits = 1 / 12.0;
    private const int HitsBetweenSkills = 10;

    private static readonly string[] Skills = ["burst_ember", "slash_moss", "rain_frost", "bolt_dusk", "heal_rose", "roar_night"];

    private readonly FightStage stage = new(new CommandLine([]));
    private readonly IReadOnlyList<SceneObject> fighters;
    private double nextHit;
    private int hits;

    public BattleScene()
    {
        stage.ShowMap(2);
        stage.MoveCamera(0);
        BattleSheetCommand.Fill(stage, 0);
        fighters = stage["CharactersRoot"].Children;
        var view = stage.Load("Template/UI/View/Main/MainView.template").Clone(stage["UICamera"]);
        var floor = view.GetComponent<ReferenceCollector>()!.Get<SceneObject>("allHero")!;
        for (int i = 0; i < Board; i++)
            AddToBoard(floor, i);
    }

    public GameEngine Engine => stage.Engine;

    /// <summary>Lets everybody strike whose turn it is.</summary>
    public void Fight()
    {
        if (Engine.Clock.Time < nextHit)
            return;
        nextHit = Engine.Clock.Time + SecondsBetweenHits;
        hits++;
        var striker = fighters[hits * 5 % fighters.Count];
        var struck = fighters[(hits * 5 + 6) % fighters.Count];
        striker.GetComponentInChildren<SkeletonAnimation>()!.Player!.SetAnimation(0, "attack", loop: false);
        string effect = hits % HitsBetweenSkills == 0 ? Skills[hits / HitsBetweenSkills % Skills.Length] : "hit_plain";
        stage.AddEffect("Template/Effect/Skill/" + effect, struck, raised: true);
        stage.AddNumber(struck, "MyNormalDamageText", (hits * 37 % 900).ToString(CultureInfo.InvariantCulture), new Vector2(hits * 47 % 200 - 100, 150 + hits * 13 % 60));
    }

    public void Dispose() => stage.Dispose();

    private void AddToBoard(SceneObject floor, int number)
    {
        int kind = 100001 + number % KindsOnBoard;
        var unit = stage.Load("Template/UI/View/Main/BoardFigure.template").Clone(floor);
        unit.Transform.LocalPosition = new Vector3(120 + number % Columns * 120, 720 - number / Columns * 170, 0);
        var figure = unit.GetComponentInChildren<SkeletonGraphic>()!;
        figure.Data = stage.Load($"Template/Role/{kind}/{kind}.template").GetComponent<SkeletonAnimation>()!.Data;
    }
}

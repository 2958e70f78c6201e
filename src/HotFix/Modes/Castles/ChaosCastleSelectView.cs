/*
 * Shows the doors of one castle room, taken from the model's castleData, and sends the start of
 * the fight behind the chosen one. OnEnter copies castle and room into curDataIds, then SetCenter
 * fills the doors and picks one through OnClickRoomItem, just as a tap would. OnClickEnter only
 * sends a request. The view goes on when HandleEventNotify hears ChaosCastleData or
 * ChaosCastleStart, and both ways lead through Leave, which clears curDataIds and destroys this
 * view before the next one opens.
 */
using System.Numerics;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The doors of the room that was entered: three to choose from, or the master's own.</summary>
[UIView("ChaosCastle")]
public sealed class ChaosCastleSelectView : CastleRoomView, IUpdate
{
    private const int Doors = 3;
    /// <summary>
    /// Has nothing to do with Doors, though both are 3: it only goes to SubmitRoleData when a fight
    /// begins.
    /// </summary>
    private const int EntersBattle = 3;
    private const float GrowTime = 0.15f;
    private const float unClickScale = 0.81f;
    private const float clickScale = 1;
    private const int ChosenSize = 34;
    private const int UsualSize = 28;

    /// <summary>The colours of names' outlines and of descriptions, and the door, by the quality of what lies behind it.</summary>
    private static readonly (Color Outline, Color Description, string Door)[] Qualities =
    [
        (Rgb(34, 37, 58), Rgb(178, 176, 189), "castle_dhui"), (Rgb(9, 95, 47), Rgb(130, 236, 130), "castle_dlv"),
        (Rgb(19, 39, 105), Rgb(130, 187, 136), "castle_dlan"), (Rgb(69, 19, 105), Rgb(201, 130, 236), "castle_dzi"),
        (Rgb(95, 9, 23), Rgb(236, 130, 130), "castle_dhong"), (Rgb(99, 54, 0), Rgb(255, 233, 111), "castle_dhuang"),
    ];

    /// <summary>Where the glow lies round each door.</summary>
    private static readonly Vector3[] roomListEffPos = [new(-361, -37, 0), new(0, -37, 0), new(358, -37, 0)];

    /// <summary>
    /// Door 0 moves here when it is the only offer; its glow then takes the middle entry of
    /// roomListEffPos.
    /// </summary>
    private static readonly Vector3 MasterPlace = new(0, -59, 0);

    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly SceneObject[] roomList;
    private readonly SceneObject roomlisteff;

    /// <summary>The castle, the room, and what was chosen in it; 0 while nothing is.</summary>
    private readonly uint[] curDataIds = new uint[3];

    /// <summary>
    /// -1 until the first choice, so that this choice shrinks no other door and isn't taken for a
    /// repeated tap.
    /// </summary>
    private int lastSelectIndex = -1;
    /// <summary>
    /// SetCenter must work out this and curRoomLevelMax before it calls ShowRoom, which reads both.
    /// </summary>
    private int devilAverageSoulLv;
    private int curRoomLevelMax;
    private CastleKeyPlugin? castleKeyPlugin;

    public ChaosCastleSelectView(SceneObject uiView) : base(uiView)
    {
        var list = EXTool.GetReferceKey(center, "roomlist")!;
        // The doors are the children named 0, 1 and 2, so a door's name is also its index into
        // ids, combats and roomListEffPos.
        roomList = [.. Enumerable.Range(0, Doors).Select(i => list.Find(FormattableString.Invariant($"{i}"))!)];
        roomlisteff = EXTool.GetReferceKey(center, "roomlisteff")!.Find("UI_chengbaoxuanding")!;
        OnClick(EXTool.GetReferceKey(top, "backbtn"), OnClickBack);
        OnClick(EXTool.GetReferceKey(bottom, "sweepbtn"), static () => EXTool.TextTips("Unlock_Function1"));
        OnClick(EXTool.GetReferceKey(bottom, "enterbtn"), OnClickEnter, "battle.wav");
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // The model must hold castleData before this view opens, or the next line throws.
        var data = castleModel.castleData!;
        (curDataIds[0], curDataIds[1], curDataIds[2]) = (data.castleid, data.castleapart, 0);
        castleKeyPlugin = new CastleKeyPlugin(EXTool.GetReferceKey(top, "key")!, CastleKeyPluginAdverDirection.Bottom);
        // The way back leads to room 1, so the button is hidden there.
        EXTool.TrySetActive(EXTool.GetReferceKey(top, "backbtn"), data.castleapart != 1);
        LoadBattleUI().Forget();
        SetCenter(data);
        GuideManager.SendGuideStepEvent(GuideStepConst.OPEN_CHAOS_LEVEL_ENTER);
    }

    public override void OnExit()
    {
        base.OnExit();
        // The plugin is made in OnEnter and is null before that.
        castleKeyPlugin?.OnExit();
    }

    public void OnUpdate()
    {
        castleKeyPlugin?.OnUpdate();
        EXTool.TrySetActive(EXTool.GetReferceKey(center, "autoOff"), BattleModel.AreSkillsWaiting);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // An argument of another type becomes null here and matches no case.
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.ChaosCastleData:
                // Another room is shown by a view opened afresh, which starts with no door chosen
                // and runs SetCenter again.
                Leave(static () => HotFixMode.UI.Open<ChaosCastleSelectView>());
                break;
            case UINotifyEvent.ChaosCastleStart:
                Leave(static () =>
                {
                    HotFixMode.UI.Open<ChaosCastleFightView>();
                    HotFixMode.GameModel.GetModel<PlayerModel>().SubmitRoleData(EntersBattle);
                });
                break;
        }
    }

    protected override void OnClickClose(SceneObject go) => JumpFunction.ToTarget(JumpFunction.JumpTarget.ChaosCastleView, 0).Forget();

    /// <summary>
    /// Turns 0 to 255 into 0 to 1: 51 becomes 0.2. The float divisor matters, since whole numbers
    /// would round down to 0.
    /// </summary>
    private static Color Rgb(byte red, byte green, byte blue) => new(red / 255f, green / 255f, blue / 255f);

    /// <summary>Goes on to another screen behind the black cut. Until then nothing can be chosen any more.</summary>
    private void Leave(Action open)
    {
        // With the id back at 0, OnClickEnter shows its tip and sends nothing.
        Array.Clear(curDataIds);
        // Removal has to come before open: after ChaosCastleData the next view is of this same
        // type, and the other order could remove the new one.
        EXTool.OpenScreenCutMask(() =>
        {
            HotFixMode.UI.RemoveUI<ChaosCastleSelectView>(isDestroy: true);
            open();
        });
    }

    private void SetCenter(Msg_CastleDataAck data)
    {
        curRoomLevelMax = ShowRoomTitle("ChaosCastle_Desc31", data.castleid, data.castleapart).level_max;
        var team = compoundModel.GetBattleHeros();
        // Whole division rounds down: soul levels 10, 11, 12 and 12 make 45 / 4 = 11. The 1 keeps
        // an empty team from dividing by zero and gives it 0.
        devilAverageSoulLv = team.Sum(static hero => hero.soullv) / Math.Max(1, team.Count);
        // Only a count, so the ids that aren't 0 must stand at the front without gaps: door i
        // takes ids[i].
        int offers = data.ids.Count(static id => id != 0);
        for (int i = 0; i < Doors; i++)
        {
            roomList[i].Transform.LocalScale = new Vector3(unClickScale);
            roomList[i].SetActive(i < offers);
        }
        // Any other count ends here: no door is filled or given a tap, and the chosen id stays 0,
        // so OnClickEnter sends nothing.
        if (offers is not (1 or Doors))
            return;
        for (int i = 0; i < offers; i++)
            ShowRoom(roomList[i], i, data);
        if (offers == 1)
            roomList[0].Transform.LocalPosition = MasterPlace;
        // A choice is made from the start, so the player can enter without tapping a door.
        // Next(Doors) yields 0, 1 or 2. This also sends the guide's CLICK_CHAOS_ROOM step.
        OnClickRoomItem(offers == 1 ? 0 : Random.Shared.Next(Doors), data);
        // OnClickRoomItem has just put the glow at the left place, that of index 0, but the only
        // door stands in the middle. So this must follow it.
        if (offers == 1)
            roomlisteff.Transform.LocalPosition = roomListEffPos[1];
    }

    private void ShowRoom(SceneObject go, int index, Msg_CastleDataAck data)
    {
        // A room without a row in the table keeps its door as it was and gets no tap.
        if (castleModel.chaosCastleApartmentConfigDic.GetValueOrDefault((int)data.ids[index]) is not { } config)
            return;
        // A missing fight or an unknown row counts as level 0 instead of throwing.
        int level = battleModel.levelCombatConfigDic.GetValueOrDefault((int)data.combats.ElementAtOrDefault(index))?.level ?? 0;
        // A quality outside the table leaves the door's picture and colours alone; texts, reward
        // and tap still follow.
        if (config.quality >= 0 && config.quality < Qualities.Length)
        {
            var (outline, description, door) = Qualities[config.quality];
            go.GetComponent<Image>()!.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CastleAtlas, door);
            EXTool.GetReferceKey<Text>(go, "roomtitle")!.OutlineColor = outline;
            EXTool.GetReferceKey<Text>(go, "roomdesc")!.Color = description;
            EXTool.GetReferceKey<Text>(go, "roomdesc")!.OutlineColor = outline;
        }
        EXTool.SetText(go, "roomtitle", HotFixMode.Localization.Get(config.name));
        EXTool.SetText(go, "roomdesc", EXTool.Format(config.description, EXTool.GetCallText(config.description_call)[0]));
        ShowReward(EXTool.GetReferceKey<Image>(go, "icon"), config.apartment_type);

        // The needed level is cut to a whole number: if the product is 37.8, an average of 37 is
        // enough and 36 is not. It only decides which of the two labels is seen; OnClickEnter
        // doesn't ask for it.
        bool isTooStrong = devilAverageSoulLv < (int)(level * ModeRules.NeededSouls);
        foreach (string key in (string[])["levelCan", "levelNo"])
            EXTool.SetText(go, key, FormattableString.Invariant($"Lv.{level}~Lv.{curRoomLevelMax}"));
        EXTool.TrySetActive(EXTool.GetReferceKey(go, "levelCan"), !isTooStrong);
        EXTool.TrySetActive(EXTool.GetReferceKey(go, "levelNo"), isTooStrong);
        OnClick(go, () => OnClickRoomItem(index, data));
    }

    private void OnClickRoomItem(int index, Msg_CastleDataAck data)
    {
        // Sent before the check for a repeat, so that a tap on the door that is already chosen
        // still counts for the guide.
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_CHAOS_ROOM);
        if (index == lastSelectIndex)
            return;
        // The old door has to shrink before lastSelectIndex is overwritten.
        if (lastSelectIndex >= 0)
            Grow(roomList[lastSelectIndex], unClickScale, UsualSize);
        Grow(roomList[index], clickScale, ChosenSize);
        lastSelectIndex = index;
        // Id and fight are taken from the same index and must change together, because
        // OnClickEnter sends both.
        curDataIds[2] = data.ids[index];
        castleModel.currentCombat = data.combats.ElementAtOrDefault(index);
        roomlisteff.Transform.LocalPosition = roomListEffPos[index];
    }

    private static void Grow(SceneObject door, float scale, int letters)
    {
        // The door takes GrowTime to reach its size, while the letters change at once.
        door.Transform.ScaleTo(scale, GrowTime);
        foreach (string key in (string[])["roomtitle", "roomdesc"])
            if (EXTool.GetReferceKey<Text>(door, key) is { } text)
                text.FontSize = letters;
    }

    private void OnClickEnter()
    {
        GuideManager.SendGuideStepEvent(GuideStepConst.CLICK_CHAOS_CHALLENGE);
        // Missing castleData fails this test just as times of 0 does. It comes before the test of
        // the choice, so its tip wins when both fail.
        if (castleModel.castleData is not { times: > 0 })
            EXTool.TextTips("ChaosCastle_Desc25");
        else if (curDataIds[2] == 0)
            EXTool.TextTips("ChaosCastle_Desc27");
        else
            castleModel.SendCastleStart(new Msg_CastleStartReq
            {
                castleid = curDataIds[0], castleapart = curDataIds[1], id = curDataIds[2], combat = castleModel.currentCombat,
            });
    }

    private void OnClickBack()
    {
        // Copied before the question is asked, because Leave can zero curDataIds while it is still
        // open, and the answer would then send castle 0.
        uint castle = curDataIds[0];
        HotFixMode.UI.Ask("ChaosCastle_Desc3", () => castleModel.SendCastleData(new Msg_CastleDataReq { castleid = castle, castleapart = 1 }));
    }
}

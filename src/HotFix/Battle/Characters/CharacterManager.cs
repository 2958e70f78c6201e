namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>Everybody in the running battle, by their side.</summary>
public sealed partial class CharacterManager : GameFrameworkModule, IUpdate
{
    /// <summary>The order of drawing begins here; whoever stands farther back has a lower one.</summary>
    private const int FrontLayer = -10;

    /// <summary>The player's side, and the other.</summary>
    private readonly List<Character>[] sides = [[], []];

    /// <summary>Those who have left their side and still fade.</summary>
    private readonly List<Character> fallen = [];

    private readonly List<Character> sorted = [];
    private readonly Ranks ranks = new();
    private CancellationTokenSource clearing = new();
    private SceneObject? characterBattleRoot;
    private bool isClose;

    /// <summary>A devil that was taken off while it may still be on its way into the battle; 0 for none.</summary>
    public ulong destroyCompleteHeroGuid;

    public SceneObject? m_CharacterBattleRoot =>
        characterBattleRoot.Exists() ? characterBattleRoot : characterBattleRoot = EXTool.GetBattleCollectorObj("CharactersRoot");

    /// <summary>Cancelled when the field is cleared: by the next stage, and by the battle's end.</summary>
    public CancellationToken Cleared => clearing.Token;

    /// <summary>Waits, unless the field is cleared meanwhile; then what follows never happens.</summary>
    public Task Wait(int milliseconds, Pace pace = Pace.Real) => GameEngine.Current.Scheduler.Delay(milliseconds, pace, clearing.Token);

    public void OnUpdate()
    {
        foreach (var side in sides)
            for (int i = 0; i < side.Count; i++)
                Guard.Run(side[i], static character => character.OnUpdate());
        ranks.OnUpdate(this, EXTool.GetBattleCollectorObj("CameraRoot")?.Transform.LocalPosition.X ?? 0);
        SortCharacterLayer();
    }

    /// <summary>Takes somebody out of the battle: at once with everything, or to fade away.</summary>
    public void RemoveCharacter(Character character, bool isDestroy)
    {
        foreach (var side in sides)
            if (side.Remove(character))
                Dismiss(character, isDestroy);
    }

    public void RemoveCharacterByGuid(ulong guid, bool isDestroy)
    {
        while (GetCharacterByGuid(guid) is { } character)
            RemoveCharacter(character, isDestroy);
    }

    /// <summary>Empties the field. Whoever was on the way into it doesn't arrive.</summary>
    public void ClearCharacters()
    {
        clearing.Cancel();
        clearing = new CancellationTokenSource();
        destroyCompleteHeroGuid = 0;
        foreach (var side in sides)
            DestroyAll(side);
        DestroyAll(fallen);
        if (m_CharacterBattleRoot is { } root)
            EXTool.DestroyChildren(root);
    }

    public void ClearCharactersByStandpoint(int standPoint) => DestroyAll(sides[standPoint]);

    /// <summary>Whether a devil was taken off before it arrived. Then it is told, once, and nothing of it stays.</summary>
    public bool CheckCHIsDestroyComplete(Character character)
    {
        if (destroyCompleteHeroGuid == 0 || character is not LocalHero hero || hero.guid != destroyCompleteHeroGuid)
            return false;
        destroyCompleteHeroGuid = 0;
        if (character.gameObject.Exists())
            character.gameObject.DestroyNow();
        Raise(this, BattleNotifyEvent.DestroyCharacter, character);
        return true;
    }

    /// <summary>Makes everybody stand still, or go on.</summary>
    public void PauseAllCharactersAi(bool pause)
    {
        foreach (var side in sides)
            foreach (var character in side)
                if (pause)
                    character.PauseAi();
                else
                    character.StartAi();
    }

    /// <summary>Draws the front row before the back one, and whoever has stepped forward before both.</summary>
    public void SortCharacterLayer()
    {
        sorted.Clear();
        foreach (var side in sides)
            sorted.AddRange(side);
        Sort(sorted, 0, static (character, _) => character.IsInFront ? 0 : Ranks.IsBehind(character) ? 2 : 1);
        for (int i = 0; i < sorted.Count; i++)
            sorted[i].SetLayer(FrontLayer - i);
        sorted.Clear();
    }

    public override void OnClose()
    {
        isClose = true;
        clearing.Cancel();
        foreach (var side in sides)
            DestroyAll(side);
        DestroyAll(fallen);
    }

    private static void DestroyAll(List<Character> characters)
    {
        while (characters.Count > 0)
        {
            var last = characters[^1];
            characters.RemoveAt(characters.Count - 1);
            Guard.Run(last, static character => character.OnDestroy());
        }
    }

    private void Dismiss(Character character, bool isDestroy)
    {
        Raise(this, BattleNotifyEvent.RemoveCharacter, character);
        if (isDestroy)
        {
            character.OnDestroy();
            return;
        }
        fallen.Add(character);
        character.OnRemove();
    }
}

using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Shows on a function's button how far the function is open: hidden or behind a lock, new and waiting for a touch, just opening,
/// or open. The button may have a widget "lock". The effects are templates; the button gets copies that carry their names, so
/// showing the same state twice adds nothing.
/// </summary>
internal sealed class FunctionLock(SceneObject button, UnlockConfig row, SceneObject? lockEffect, SceneObject? unlockEffect)
{
    private const int RebirthFunction = 9;
    private const int WorldFunction = 36;
    private const int MallFunction = 44;
    private const int NoviceTaskFunction = 47;
    private const int MailFunction = 48;
    private const int MergeBoardFunction = 53;

    private const int RebirthEffectTime = 600;
    private const int UnlockEffectTime = 1200;
    private const string Sound = "unlock.wav";

    /// <summary>Functions whose buttons have effects of their own, above which the lock's must lie.</summary>
    private static readonly int[] RaisedLocks = [28, 31, 36, 43, 44, 51];

    private static readonly (int Function, string Badge)[] WorldPlaces =
        [(37, RedPointConst.Magic), (38, RedPointConst.ChaosCastle), (40, RedPointConst.Arena)];

    private SceneObject? Lock => EXTool.GetReferceKey(button, "lock");

    private static bool HasMails => HotFixMode.GameModel.GetModel<InboxModel>().mails.Count > 0;

    public Task Show()
    {
        switch (EXTool.FunctionUnlockState(row.ID))
        {
            case FunctionUnlockEnum.Unlocked:
                ShowOpen();
                return Task.CompletedTask;
            case FunctionUnlockEnum.FirstLock:
                return ShowNew();
            case FunctionUnlockEnum.UnlockEffectPlay:
                return ShowOpening();
            default:
                if (row.isAuto != 0)
                    EXTool.TrySetActive(Lock, true);
                if (row.isShow != 0)
                    button.SetActive(false);
                return Task.CompletedTask;
        }
    }

    private void ShowOpen()
    {
        var badges = HotFixMode.UI.RedPoint;
        switch (row.ID)
        {
            case RebirthFunction:
                EXTool.TrySetActive(lockEffect, false);
                EXTool.TrySetActive(unlockEffect, false);
                return;
            case MailFunction when !HasMails:
                button.SetActive(false);
                return;
            case WorldFunction:
                foreach (var (function, badge) in WorldPlaces)
                    if (EXTool.FunctionUnlockState(function) == FunctionUnlockEnum.FirstLock)
                        badges.SetInvoke(badge, 1);
                badges.UpdateUIRedPoint(RedPointConst.World);
                break;
            case MallFunction:
                badges.UpdateUIRedPoint(RedPointConst.Mall);
                break;
            case MergeBoardFunction:
                HotFixMode.GameModel.GetModel<CompoundModel>().isUnlock = true;
                break;
        }
        button.SetActive(true);
        EXTool.TrySetActive(Lock, false);
        RemoveCopies(unlockEffect);
        RemoveCopies(lockEffect);
    }

    /// <summary>The function can be entered, but the player doesn't know yet.</summary>
    private async Task ShowNew()
    {
        if (row.ID == MergeBoardFunction)
            return;
        if (row.ID == RebirthFunction)
        {
            await ShowRebirth();
            return;
        }
        if (row is { isAuto: 0, isShow: 1 })
            EXTool.SetFunctionFlag(row.ID, EXTool.Announced);
        if (row is { effect: 0, isShow: 1 })
        {
            if (button.ActiveSelf || row.ID == MailFunction && !HasMails)
                return;
            if (row.ID == NoviceTaskFunction)
                await NoviceTaskEntrance.Play(button);
            else
                button.SetActive(true);
            return;
        }
        if (row.isShow != 0)
            button.SetActive(true);
        if (lockEffect is null)
            return;
        if (button.Find(lockEffect.Name) is null)
        {
            var copy = AddCopy(lockEffect, Vector3.Zero);
            if (RaisedLocks.Contains(row.ID) && copy.GetComponent<UIEffectLayer>() is { } layer)
                layer.extraLayer = 1;
        }
        EXTool.TrySetActive(Lock, false);
    }

    /// <summary>Rebirth springs open by itself and then beckons until the first touch.</summary>
    private async Task ShowRebirth()
    {
        button.SetActive(true);
        HotFixMode.Audio.PlayUISound(Sound);
        EXTool.TrySetActive(unlockEffect, true);
        await GameEngine.Current.Scheduler.Delay(RebirthEffectTime);
        if (!button.Exists())
            return;
        EXTool.TrySetActive(unlockEffect, false);
        EXTool.SetFunctionFlag(row.ID, EXTool.EffectWaits);
        await EXTool.ShowFunctionLock(button, row.ID, lockEffect, null);
    }

    private async Task ShowOpening()
    {
        if (row.ID == RebirthFunction)
        {
            EXTool.TrySetActive(lockEffect, true);
            return;
        }
        if (unlockEffect is null)
            return;
        var place = Lock?.Transform.LocalPosition ?? Vector3.Zero;
        EXTool.TrySetActive(Lock, false);
        RemoveCopies(lockEffect);
        if (button.Find(unlockEffect.Name) is { } present)
            present.SetActive(true);
        else
            AddCopy(unlockEffect, place);
        HotFixMode.Audio.PlayUISound(Sound);
        EXTool.SetFunctionFlag(row.ID, EXTool.Announced);
        await GameEngine.Current.Scheduler.Delay(UnlockEffectTime);
        await EXTool.ShowFunctionLock(button, row.ID, null, unlockEffect);
    }

    private SceneObject AddCopy(SceneObject template, Vector3 place)
    {
        var copy = EXTool.Clone(template, template.Name, show: false);
        copy.SetParent(button);
        copy.Transform.LocalPosition = place;
        return copy;
    }

    private void RemoveCopies(SceneObject? template)
    {
        while (template is not null && button.Find(template.Name) is { } copy)
            copy.DestroyNow();
    }
}

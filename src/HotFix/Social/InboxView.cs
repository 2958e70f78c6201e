/*
 * Keeps one cell for each letter, keyed by its guid, in step with the inbox model. Entering hides
 * the window and asks for the list; the notice that it has come rebuilds the cells and shows the
 * window, and later notices add or remove single cells. Buttons and the countdown only send
 * requests, so a letter's cell stays until a notice takes it away or a new list is built.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The inbox: letters with what lies in them. It shows itself when the list has come.</summary>
[UIView("Inbox")]
public sealed class InboxView : UIView, IUpdate
{
    private const int LongestAnswer = 5000;

    private readonly InboxModel inboxModel = HotFixMode.GameModel.GetModel<InboxModel>();
    private readonly SceneObject email;
    private readonly Dictionary<ulong, LetterCell> cells = [];
    private float curTime;

    public InboxView(SceneObject sceneObject) : base(sceneObject)
    {
        email = Find("email")!;
        OnClick("getAllBtn", OnClickGetAll);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
        email.SetActive(false);
        sceneObject.SetActive(false);
        inboxModel.SendOpenInbox();
        GiveUp().Forget();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        if (news.notifyEvnet == UINotifyEvent.RecieveAllEmail)
            InitMail();
        else if (ViewNews.UpdateMail.TryRead(news, out var notice))
            UpdateMails(notice);
    }

    public void OnUpdate()
    {
        if (cells.Count == 0)
            return;
        curTime += GameEngine.Current.Clock.DeltaTime;
        if (curTime < 1)
            return;
        curTime = 0;
        // CountDown is true for one tick only, so a cell asks for its letter's deletion once; the
        // cell itself stays until UpdateMails hears of the removal.
        foreach (var (guid, cell) in cells)
            if (cell.CountDown())
                inboxModel.SendDeleteMail(guid);
    }

    /// <summary>A window that nobody sees would keep the next one from opening.</summary>
    private async Task GiveUp()
    {
        // Still hidden after the wait means that InitMail hasn't run, since it is what makes the
        // window active.
        if (await Wait(LongestAnswer) && !sceneObject.ActiveSelf)
            OnClickClose(sceneObject);
    }

    private void InitMail()
    {
        foreach (var cell in cells.Values)
            cell.Destroy();
        cells.Clear();
        // A second letter with the same guid would take the first one's place in the dictionary
        // and leave its widget with nobody to destroy it.
        foreach (var mail in inboxModel.mails.DistinctBy(static mail => mail.Guid))
            Add(mail);
        ShowWaiting();
        sceneObject.SetActive(true);
    }

    private void UpdateMails(MailChangeNty notice)
    {
        // A letter that has a cell keeps it unchanged. Each new one goes to the top in turn, so of
        // A and then B, B ends up above A.
        foreach (var mail in notice.ChangeLists)
            if (!cells.ContainsKey(mail.Guid))
                // Above the others, as the next list will have it; the first is the pattern.
                Add(mail).SiblingIndex = 1;
        // Removals come after additions, so a guid in both lists ends without a cell.
        foreach (ulong guid in notice.RemoveLists)
            if (cells.Remove(guid, out var cell))
                cell.Destroy();
        ShowWaiting();
    }

    private SceneObject Add(MailItem mail)
    {
        var widget = EXTool.Clone(email, mail.Guid.ToString(CultureInfo.InvariantCulture), show: false);
        cells[mail.Guid] = new LetterCell(widget, mail, inboxModel.GetInboxConfig(mail.MailType));
        OnClick(EXTool.GetReferceKey(widget, "getBtn"), () => inboxModel.SendGetSingleReward(mail.Guid));
        return widget;
    }

    private void ShowWaiting()
    {
        // This counts the model's letters, not the cells, so the model must have taken in a change
        // before this is called.
        bool isEmpty = inboxModel.mails.Count == 0;
        Show("Text", isEmpty);
        Show("redPoint", !isEmpty);
        inboxModel.NoteSeen();
        if (AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, isEmpty ? "btn7" : "btn_green") is { } sprite)
            Find<Image>("getAllBtn").Sprite = sprite;
    }

    private void OnClickGetAll()
    {
        // The request is the same as for one letter, with 0 where the guid would be.
        if (inboxModel.mails.Count > 0)
            inboxModel.SendGetSingleReward(0);
        else
            EXTool.TextTips("Inbox_13");
    }
}

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A page of the task window. It shows the model anew whenever it is opened or a task has changed.</summary>
internal abstract class TaskPageBase : SubUIView
{
    protected readonly TaskModel taskModel = HotFixMode.GameModel.GetModel<TaskModel>();

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        Refresh();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        Refresh();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.TaskChangeNotify2 or UINotifyEvent.FlushTask })
            Refresh();
    }

    /// <summary>Says when there will be new tasks.</summary>
    public abstract void ShowTimeLeft();

    protected abstract void Refresh();
}

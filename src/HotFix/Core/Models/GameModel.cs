namespace HotFix.Kestrav;

/// <summary>Makes a model of a class: one instance for the whole run, found with <see cref="GameModelManager.GetModel{T}"/>.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class GameModelAttribute : Attribute;

/// <summary>
/// The state and rules of one feature. It loads its tables and registers for the server's answers once, and lives through any
/// number of roles: what belongs to a role must be gone after <see cref="OnRoleLogout"/>.
/// </summary>
public abstract class GameModel
{
    /// <summary>False while tables are loading.</summary>
    public bool isLoadCompleted = true;

    /// <summary>Loads tables, then registers for answers.</summary>
    public virtual void OnInit() => RegisterNetListen();

    public virtual void RegisterNetListen() { }

    public virtual void OnRoleLogin() { }

    public virtual void OnRoleLogout() { }

    /// <summary>Called when the player is reborn: the stage and the gold levels begin anew.</summary>
    public virtual void OnReborn() { }

    /// <summary>Takes over what runs on at the server: after a broken line, and when the server tells it anew. Its clock is set already.</summary>
    public virtual void OnServerTimes(ServerTimes times) { }

    /// <summary>Called after a broken line, when every model has its times: the moment to ask again for what may have changed.</summary>
    public virtual void OnReconnected(RoleLoginAck answer) { }

    /// <summary>Called when the game's screens stand again in another language: texts that the server writes must be fetched anew.</summary>
    public virtual void OnLanguageChanged() { }

    public virtual void OnClose() { }

    /// <summary>Tells every open view, panel and component; they are called before this returns.</summary>
    public void SendViewEvent(UINotifyEventArg.UINotifyEvent type) =>
        HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = type });
}

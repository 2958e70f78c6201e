namespace HotFix.Kestrav;

/// <summary>What a task pays. Parameters: the rewards and the task, if there is one.</summary>
[UIView("Task")]
public sealed class TaskRewardView(SceneObject sceneObject) : UIView(sceneObject);

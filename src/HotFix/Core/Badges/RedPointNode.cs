namespace HotFix.Kestrav;

/// <summary>A count in the badge tree with the widget that shows it. An inner node counts what waits below it.</summary>
public sealed class RedPointNode(RedPointUIConfig config, RedPointNode? parent)
{
    private readonly RedPointUIConfig config = config;
    private UIView? panel;

    /// <summary>The whole dotted path.</summary>
    public string nodeName => config.key;

    public RedPointNode? parent { get; } = parent;

    public Dictionary<string, RedPointNode> dicChilds { get; } = [];

    public int pointNum { get; private set; }

    /// <summary>Hears of every change.</summary>
    public RedPointSystem.OnPointNumChange? numChangeFuc { get; set; }

    /// <summary>The node with that path at or below this one.</summary>
    public RedPointNode? FindChild(string path)
    {
        var node = this;
        while (path != node.nodeName)
        {
            if (path.Length <= node.nodeName.Length)
                return null;
            int end = path.IndexOf('.', node.nodeName.Length + 1);
            if (!node.dicChilds.TryGetValue(end < 0 ? path : path[..end], out var child))
                return null;
            node = child;
        }
        return node;
    }

    /// <summary>Sets what waits at a leaf. Whoever listens to it hears of it even when nothing has changed.</summary>
    public void SetRedPointNum(int num)
    {
        if (dicChilds.Count > 0)
        {
            EXDebug.Log("只能设置叶子节点");
            return;
        }
        pointNum = num;
        NodifyPointNumChange();
        parent?.ChangeRedPointNum();
    }

    /// <summary>Counts anew; the nodes above are told first.</summary>
    public void ChangeRedPointNum()
    {
        int sum = dicChilds.Values.Sum(static child => child.pointNum);
        if (sum == pointNum)
            return;
        pointNum = sum;
        parent?.ChangeRedPointNum();
        NodifyPointNumChange();
    }

    public void NodifyPointNumChange()
    {
        numChangeFuc?.Invoke(this);
        UpdateUIRedPoint();
    }

    /// <summary>Shows or hides the widget, if its view is open.</summary>
    public void UpdateUIRedPoint()
    {
        if (config.showType == 0 && FindWidget() is { } widget)
            widget.SetActive(pointNum > 0);
    }

    /// <summary>Forgets the counts here and below without telling anybody.</summary>
    public void Clear()
    {
        pointNum = 0;
        foreach (var child in dicChilds.Values)
            child.Clear();
    }

    private SceneObject? FindWidget()
    {
        if (config.panel.Length == 0 || config.nodeName.Length == 0)
            return null;
        if (panel is null || !panel.sceneObject.Exists())
            panel = HotFixMode.UI.GetUIView(config.panel);
        if (panel is null)
            return null;
        var root = panel.FindPanel(config.subPanel) ?? panel.sceneObject;
        return EXTool.GetReferceKey(root, config.nodeName) ?? (config.findNode.Length > 0 ? root.Find(config.findNode) : null);
    }
}

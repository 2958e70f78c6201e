using System.Text.Json;

namespace HotFix.Kestrav;

/// <summary>
/// The notification badges: a tree of counts whose shape and widgets stand in a file. Features set what waits at the leaves;
/// every badge on the way to them lights up by itself, and a view that opens asks for its own with <see cref="UpdateUIRedPoint"/>.
/// </summary>
public sealed class RedPointSystem
{
    private const string Bundle = "Assets/Game/Bundle/DataTable/UI";
    private const string File = "RedPoint.txt";

    private readonly Dictionary<string, RedPointNode> rootRedDic = [];

    public delegate void OnPointNumChange(RedPointNode node);

    /// <summary>Builds the tree. Until then it has no nodes.</summary>
    public async Task InitRedPointTreeNode()
    {
        rootRedDic.Clear();
        if (await HotFixMode.Resource.LoadAsset<TextAsset>(Bundle, File) is not { } file)
            return;
        foreach (var record in Read(file.Text))
            rootRedDic[record.key] = CreatePointNode(record);
    }

    public static List<RedPointUIConfig> Read(string text) => JsonSerializer.Deserialize<List<RedPointUIConfig>>(text) ?? [];

    /// <summary>Sets how much waits at a leaf, as in "Main.Information".</summary>
    public void SetInvoke(string strNode, int rpNum) => Find(strNode)?.SetRedPointNum(rpNum);

    /// <summary>Shows or hides the node's widget by what waits there.</summary>
    public void UpdateUIRedPoint(string strNode) => Find(strNode)?.UpdateUIRedPoint();

    /// <summary>The same for every leaf below the node.</summary>
    public void UpdateChildrenUIRedPoint(string strNode)
    {
        if (Find(strNode) is { } node)
            UpdateLeaves(node);
    }

    public void SetRedPointCallBack(string strNode, OnPointNumChange callBack)
    {
        if (Find(strNode) is { } node)
            node.numChangeFuc = callBack;
    }

    /// <summary>The node at a path, or null.</summary>
    public RedPointNode? GetNode(string strNode)
    {
        if (rootRedDic.TryGetValue(strNode.Split('.')[0], out var root))
            return root.FindChild(strNode);
        EXDebug.LogWarning("当前节点不存在或者配置有问题，节点必须按照句号分割并且严格按照父子顺序命名");
        return null;
    }

    /// <summary>Makes a node and all below it. Of two children with one path the first counts.</summary>
    public static RedPointNode CreatePointNode(RedPointUIConfig config, RedPointNode? parent = null)
    {
        var node = new RedPointNode(config, parent);
        foreach (var child in config.children ?? [])
            if (!node.dicChilds.ContainsKey(child.key))
                node.dicChilds.Add(child.key, CreatePointNode(child, node));
        return node;
    }

    /// <summary>Forgets all counts. Widgets stay as they are, since their views are closed when a role leaves.</summary>
    public void Clear()
    {
        foreach (var root in rootRedDic.Values)
            root.Clear();
    }

    private static void UpdateLeaves(RedPointNode node)
    {
        if (node.dicChilds.Count == 0)
            node.UpdateUIRedPoint();
        foreach (var child in node.dicChilds.Values)
            UpdateLeaves(child);
    }

    private RedPointNode? Find(string strNode)
    {
        var node = GetNode(strNode);
        // Paths in constants are checked when the content is built; one that is put together is found out only here.
        if (node is null && rootRedDic.Count > 0)
            Log.Warning("找不到节点:" + strNode);
        return node;
    }
}

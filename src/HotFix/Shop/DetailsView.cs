/*
 * Puts a pack's contents and its privileges into one list, contents first. OnEnter builds both
 * from the pack, and the list calls ShowPrivilege through Decorate to mark the cells whose entries
 * were noted as privileges.
 */
namespace HotFix.Kestrav;

/// <summary>What a gift pack holds. Parameters: the pack's card, whose name it takes over, and the pack.</summary>
[UIView("Mall")]
public sealed class DetailsView : UIView
{
    private readonly RewardList list;

    /// <summary>What comes only for a time.</summary>
    private readonly HashSet<ObjectItem> privileges = [];

    /// <summary>
    /// Set in OnEnter before the list is built, because the methods below all read it.
    /// </summary>
    private ShopItem shopItem = null!;

    public DetailsView(SceneObject sceneObject) : base(sceneObject) => list = new RewardList(sceneObject) { Decorate = ShowPrivilege };

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        shopItem = (ShopItem)parameters[1]!;
        EXTool.SetText(Find("Win"), "title", EXTool.GetReferceKey<Text>((SceneObject?)parameters[0], "PropName")?.Value ?? "");
        EXTool.SetObjectIconTexture(Find<Image>("pack"), shopItem.icon).Forget();
        // The spread runs GetPrivileges to its end before Show is called, so the set of privileges
        // is filled by the time a cell is decorated.
        list.Show([.. GetContents(), .. GetPrivileges()]).Forget();
    }

    /// <summary>
    /// A pack with a gift bag lists the bag's items; one without has a single entry, its object and
    /// the number of it.
    /// </summary>
    private IEnumerable<ObjectItem> GetContents() => shopItem.gift_bag != 0
        ? shopItem.items1s.Select(static item => new ObjectItem { objectId = item.ItemID, count = item.ItemNum })
        : [new ObjectItem { objectId = (int)shopItem.@object, count = shopItem.object_number }];

    /// <summary>A privilege that isn't known adds nothing.</summary>
    private IEnumerable<ObjectItem> GetPrivileges()
    {
        var known = HotFixMode.GameModel.GetModel<MallModel>().privilegeDataList;
        foreach (uint id in shopItem.privileges)
        {
            if (id == 0 || known.Find(privilege => privilege.id == id) is not { } privilege)
                continue;
            // One privilege can give two entries: itself, counted once, and then the object that
            // it brings, in its own number.
            if (privilege.privilege != 0)
                yield return Limit(id, 1);
            yield return Limit(privilege.priv_object, privilege.priv_number);
        }

        ObjectItem Limit(uint item, uint count)
        {
            var entry = new ObjectItem { objectId = (int)item, count = count };
            privileges.Add(entry);
            return entry;
        }
    }

    private void ShowPrivilege(SceneObject cell, ObjectItem entry)
    {
        // Both marks are set either way, so a cell that showed a privilege before would lose them
        // for an ordinary item.
        bool isPrivilege = privileges.Contains(entry);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "privilege"), isPrivilege);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "desc"), isPrivilege);
        EXTool.SetText(cell, "desc", EXTool.Format("Mall_Desc3", shopItem.priv_time));
    }
}

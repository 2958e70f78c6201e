/*
 * Lists the player's currencies in a scroll view and shows the current drop bonuses beside them.
 * The constructor writes the bonuses and builds the list; after that, coin news reach
 * HandleEventNotify, which refreshes just the affected cell through ShowChange. The index in
 * currencyShowList ties it all together: it fills a cell, names it and marks a running highlight
 * in currencyIndexList.
 */
namespace HotFix.Kestrav;

/// <summary>Everything of which the player has a number, and what raises the drops now.</summary>
[UIView("CurrencyShow")]
public sealed class CurrencyShowView : UIView
{
    /// <summary>
    /// In milliseconds, as Wait takes it; the fades divide it by 1000 to get 1 second.
    /// </summary>
    private const int ChangeTime = 1000;

    private readonly PlayerModel mPlayerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly UICircularScrollView scrollView;
    /// <summary>
    /// Rows whose highlight is still running, by index, so that a second change doesn't start
    /// another one over it.
    /// </summary>
    private readonly HashSet<int> currencyIndexList = [];

    public CurrencyShowView(SceneObject sceneObject) : base(sceneObject)
    {
        ShowBonuses();
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(FillCell);
        scrollView.ShowList(mPlayerModel.currencyShowList.Count, Expansion: true);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Lies three above the main view when there is one; otherwise the depth stays as it was.
        if (HotFixMode.UI.GetUIView<MainView>() is { } main)
            depth = main.depth + 3;
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (!ViewNews.CoinChangeNotify.TryRead(arg, out var money))
            return;
        // The index is -1 for a coin that isn't listed. Without a cell there is nothing to update,
        // and FillCell reads the new amount when the row is next filled.
        int index = mPlayerModel.currencyShowList.FindIndex(item => item.ID == (int)money.Coin);
        if (scrollView.GetCell(index) is { } cell)
            ShowChange(cell, index).Forget();
    }

    private void ShowBonuses()
    {
        // The order matters: entry i goes to child i of "option" and takes the name
        // Currency_Desc{i + 2}, so soul drops use Currency_Desc2 and rebirth souls Currency_Desc4.
        double[] bonuses = [GlobalVariable.soulDropReward, GlobalVariable.goldDropReward, GlobalVariable.rebirthSoulReward];
        var options = Find("option");
        // A missing "option" counts as zero children, so the loop doesn't run and options is not
        // null inside it.
        for (int i = 0; i < Math.Min(bonuses.Length, options?.ChildCount ?? 0); i++)
        {
            string name = HotFixMode.Localization.Get(FormattableString.Invariant($"Currency_Desc{i + 2}"));
            // Divided by 100 ahead of the percent sign: a stored 1250 is passed on as 12.5.
            string percent = EXTool.GetFloatValue((float)(bonuses[i] / 100), 1);
            if (options!.GetChild(i).GetComponentInChildren<Text>() is { } text)
                text.Value = $"{name}{percent}%";
        }
    }

    private void FillCell(SceneObject cell, int index)
    {
        var item = mPlayerModel.currencyShowList[index];
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(cell, "icon"), item.icon).Forget();
        EXTool.SetText(cell, "name", HotFixMode.Localization.Get(item.name));
        EXTool.SetText(cell, "num", EXTool.GetBigLongNumber(mPlayerModel.GetCoinNumber(item.ID)));
        if (EXTool.GetReferceKey(cell, "explain") is { } explain)
            UIEventListener.Get(explain, "button.wav").onClick = Explain;
        if (EXTool.GetReferceKey<CanvasGroup>(cell, "change") is not { } change)
            return;
        // The row may still be lighting up for what it showed before.
        GameEngine.Current.Tweens.Stop(change.Owner);
        // Comes after the stop, or the running fade would overwrite the zero.
        change.Alpha = 0;
    }

    private void Explain(SceneObject button)
    {
        if (EXTool.GetReferceKey(button, "currency") is not { } cell)
            return;
        // The cell's name holds its row index, read at the click, so a reused cell explains the
        // item it shows now.
        EXTool.PushItemExplainView(mPlayerModel.currencyShowList[EXTool.ToInt(cell.Name)].ID, isCurrencyShowView: true);
    }

    /// <summary>Lets the new amount light up for a moment.</summary>
    private async Task ShowChange(SceneObject cell, int index)
    {
        string amount = EXTool.GetBigLongNumber(mPlayerModel.GetCoinNumber(mPlayerModel.currencyShowList[index].ID));
        EXTool.SetText(cell, "num", amount);
        EXTool.SetText(cell, "change", amount);
        // Both texts are already set here, so a change during a running highlight still shows the
        // newest amount but starts no second fade.
        if (!currencyIndexList.Add(index) || EXTool.GetReferceKey<CanvasGroup>(cell, "change") is not { } change)
            return;
        _ = change.FadeTo(1, ChangeTime / 1000f);
        // By now the cell may have been scrolled to another row. Its name then differs, and
        // FillCell has already hidden the highlight.
        if (await Wait(ChangeTime) && cell.Name == FormattableString.Invariant($"{index}"))
            _ = change.FadeTo(0, ChangeTime / 1000f);
        // Keeps the row marked during the fade out as well, about two seconds in all.
        await Wait(ChangeTime);
        currencyIndexList.Remove(index);
    }
}

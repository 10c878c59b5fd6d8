namespace Wemble.Board;

public sealed partial class Grid
{
    const double GatherSeconds = .3;
    const float CreationPush = .01f;

    /// <summary>The cell of the last played group: its special appears there.</summary>
    public Cell? LastCellClicked { get; private set; }

    /// <summary>The tool that waits for a cell; null: taps are moves.</summary>
    public ITool? SelectedTool { get; private set; }

    /// <summary>The player chose a tool or laid it back.</summary>
    public event Action ToolChanged = () => { };

    /// <summary>A tap did something: the step of a lesson is done.</summary>
    public event Action<Cell> Played = _ => { };

    public void SelectTool(ITool? tool)
    {
        SelectedTool = tool;
        ToolChanged();
    }

    /// <summary>Taps that come while anything moves are dropped, never kept for later: they would play groups that are gone, and for nothing.</summary>
    public bool AcceptsTaps =>
        !LevelManager.LoadingState.Any && !LevelManager.recentlyStateChanged && LevelManager.MoveCount > 0
        && !FallManager.IsAnyItemFalling && !FallManager.IsPaused && !TouchLocker.Any && !IsMovePending && ChainManager.IsUpToDate && !ShuffleManager.IsAnyItemShuffling;

    public void UserClickOnCell(Cell cell)
    {
        if (!AcceptsTaps || !LevelManager.IsCellAllowToSelect(cell)) return;
        ChainManager.Look();  // or a booster that was laid a moment ago would go with the group whose tile it replaced
        if (SelectedTool != null) UseTool(SelectedTool, cell);
        else if (!cell.HasContent || cell.CurrentItem is SpecialItem { IsFired: true }) return;  // it is spent, though it still holds its cell
        else if (ChainManager.ChainOf(cell) is { } chain) PlayChain(chain, cell);
        else PlaySingleItem(cell, cell.CurrentItem!);
    }

    static void UseTool(ITool tool, Cell cell)
    {
        if (cell.HasContent && tool.CanBeUsedOn(cell.CurrentItem!)) tool.Use(cell);
    }

    void PlayChain(ChainInfo chain, Cell cell)
    {
        if (!chain.IsValid || chain.Cells.Any(c => c.IsReservedToChange)) return;
        ChainManager.Play(chain);
        HintManager.Reset();
        Collectors.ReferenceCell = LastCellClicked = cell;
        IsMovePending = true;
        CurrentState = chain.CanGenerateCombo ? GridState.MatchSpecial : GridState.Match;
        Played(cell);
        if (chain.CanGenerateCombo) Begin(GatherIntoCombo(chain, cell));
        else MatchItems(chain, cell);
    }

    void PlaySingleItem(Cell cell, CellContent item)
    {
        if (item.IsSpecialItem)
        {
            cell.RemoveBubble();
            IsMovePending = true;
        }
        Played(cell);
        item.DoSingleClick();
        Collectors.ReferenceCell = cell;
        CurrentState = GridState.MatchSingleItem;
    }

    void MatchItems(ChainInfo chain, Cell cell)
    {
        PlaySound("MATCH", rise: chain.Size - 1);
        if (chain.CanGenerateSpecialItem) Begin(GatherIntoSpecial(chain, cell));
        else Clear(chain, cell);
    }

    void Clear(ChainInfo chain, Cell tapped)
    {
        Collectors.CollectTags(chain, tapped);
        foreach (var cell in chain.Cells)
            if (cell.HasContent) cell.Hit(HitType.UserMatchChain);
    }

    IEnumerator<Wait> GatherIntoSpecial(ChainInfo chain, Cell cell)
    {
        using var touchLock = TouchLocker.Hold(this);
        using var fallLock = FallManager.MechanicAnimation.Hold(this);
        var colour = cell.CurrentItem!.MatchType;
        yield return Wait.For(Gather(chain, cell));
        // A large item that the group freed may lie on the tapped cell now.
        if (chain.Cells.Prepend(cell).FirstOrDefault(c => !c.HasContent) is not { } free) yield break;
        Specials.Create(chain.SpecialItemType, free, colour);
        Specials.ExplodeEffect(free, radius: 3, CreationPush);
        PlaySound("CREATING");
    }

    IEnumerator<Wait> GatherIntoCombo(ChainInfo chain, Cell cell)
    {
        using var fallLock = FallManager.FallBlocker.Hold(this);
        yield return Wait.For(Gather(chain, cell));
        Specials.CreateCombo(chain, cell);
    }

    /// <summary>All items of a group fly to one cell and are hit there.</summary>
    IEnumerator<Wait> Gather(ChainInfo chain, Cell to)
    {
        foreach (var cell in chain.Cells)
        {
            if (!cell.HasContent) continue;
            cell.IsReservedToChange = true;
            cell.CurrentItem!.SortingOrder += 30;
            if (chain.CanGenerateCombo) cell.CurrentItem.Swell(.4f, GatherSeconds);
            cell.CurrentItem.Object.MoveTo(to.Position, GatherSeconds).With(Ease.InBack);
        }
        yield return Wait.Seconds(GatherSeconds);
        Clear(chain, to);
        foreach (var cell in chain.Cells) cell.IsReservedToChange = false;
    }
}

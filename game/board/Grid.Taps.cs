using Wemble.Level;

namespace Wemble.Board;

public sealed partial class Grid
{
    const double GatherSeconds = .3;

    /// <summary>The cell that the player tapped to play the last group. The group's tiles disappear one after another from there.</summary>
    public Cell? StartOfLastGroup { get; private set; }

    /// <summary>The tool that the next tap uses. Null if taps play moves.</summary>
    public ITool? SelectedTool { get; private set; }

    /// <summary>Raised when the player has selected a tool or put it back.</summary>
    public event Action ToolChanged = () => { };

    /// <summary>Raised when a tool starts its work. It is then taken from the player's stock, unless a lesson gives it for free.</summary>
    public event Action<BoosterType> ToolUsed = _ => { };
    internal void RaiseToolUsed(BoosterType type) => ToolUsed(type);

    /// <summary>Raised when the player has tapped a group or a single item, and the tap counts. Lessons wait for this.</summary>
    public event Action<Cell> TapAccepted = _ => { };

    public void SelectTool(ITool? tool)
    {
        SelectedTool = tool;
        ToolChanged();
    }

    /// <summary>
    /// Whether a tap would do something now. Taps while the board moves are ignored and not kept for later, because their group may be
    /// gone by then and the player would lose a move for nothing.
    /// </summary>
    public bool AcceptsTaps
    {
        get
        {
            if (LevelManager.LoadingState.Any) return false;
            if (LevelManager.Outcome != LevelOutcome.Playing) return false;
            if (LevelManager.MoveCount <= 0 || IsMovePending) return false;
            if (TouchLocker.Any || FallManager.IsPaused) return false;
            if (FallManager.IsAnyItemFalling || ShuffleManager.IsAnyItemShuffling) return false;
            return ChainManager.IsUpToDate;
        }
    }

    public void UserClickOnCell(Cell cell)
    {
        if (!AcceptsTaps || !LevelManager.IsCellAllowToSelect(cell)) return;

        // Sometimes a special has just replaced a tile. Without this update, the special would still belong to the tile's group.
        ChainManager.UpdateChains();

        if (SelectedTool != null)
        {
            UseTool(SelectedTool, cell);
            return;
        }
        if (!cell.HasContent) return;
        if (cell.CurrentItem is SpecialItem { IsFired: true }) return;  // it has been used and will leave its cell soon

        var chain = ChainManager.ChainOf(cell);
        if (chain != null) PlayChain(chain, cell);
        else PlaySingleItem(cell, cell.CurrentItem!);
    }

    static void UseTool(ITool tool, Cell cell)
    {
        if (cell.HasContent && tool.CanBeUsedOn(cell.CurrentItem!)) tool.Use(cell);
    }

    /// <summary>Plays the group of touching items that the player has tapped.</summary>
    void PlayChain(ChainInfo chain, Cell tappedCell)
    {
        if (!chain.IsValid) return;  // it has been played already
        if (chain.Cells.Any(c => c.IsReservedToChange)) return;  // something will replace one of its items in a moment
        ChainManager.MarkAsPlayed(chain);
        HintManager.Reset();
        StartOfLastGroup = tappedCell;
        Collectors.LastTappedCell = tappedCell;  // contests show there what the move has collected
        IsMovePending = true;
        CurrentState = chain.CanGenerateCombo ? GridState.MatchSpecial : GridState.Match;
        TapAccepted(tappedCell);
        if (chain.CanGenerateCombo) Begin(GatherIntoCombo(chain, tappedCell));
        else MatchTiles(chain, tappedCell);
    }

    void PlaySingleItem(Cell cell, CellContent item)
    {
        Collectors.LastTappedCell = cell;  // contests show there what the move has collected
        if (item.IsSpecialItem)
        {
            cell.RemoveBubble();  // a special pops the bubble over it when it is used
            IsMovePending = true;  // other items cost no move, because a tap at most makes them wobble
        }
        TapAccepted(cell);
        item.DoSingleClick();
        CurrentState = GridState.MatchSingleItem;
    }

    void MatchTiles(ChainInfo chain, Cell tappedCell)
    {
        LevelBuilder.UpdateGeneratorItems();
        PlaySound("MATCH", pitchStep: chain.Size - 1);
        if (chain.CanGenerateSpecialItem) Begin(GatherIntoSpecial(chain, tappedCell));
        else ClearChain(chain, tappedCell);
    }

    void ClearChain(ChainInfo chain, Cell tappedCell)
    {
        Collectors.CollectTags(chain, tappedCell);  // events collect their currency from the tiles
        foreach (var cell in chain.Cells)
            if (cell.HasContent) cell.Hit(HitType.UserMatchChain);
    }

    IEnumerator<Wait> GatherIntoSpecial(ChainInfo chain, Cell tappedCell)
    {
        using var touchLock = TouchLocker.Hold(this);
        using var fallLock = FallManager.MechanicAnimation.Hold(this);
        var colour = tappedCell.CurrentItem!.MatchType;
        yield return Wait.For(Gather(chain, tappedCell));

        // Clearing the group may unlock a large item beside it, which then spreads over the tapped cell. In this case the special appears
        // in another cell of the group.
        var freeCell = chain.Cells.Prepend(tappedCell).FirstOrDefault(c => !c.HasContent);
        if (freeCell == null) yield break;
        Specials.Create(chain.SpecialItemType, freeCell, colour);
        Specials.ExplodeEffect(freeCell, radius: 3, force: .01f);  // pushes the items around the new special outwards
        PlaySound("CREATING");
    }

    IEnumerator<Wait> GatherIntoCombo(ChainInfo chain, Cell tappedCell)
    {
        using var fallLock = FallManager.FallBlocker.Hold(this);
        yield return Wait.For(Gather(chain, tappedCell));
        Specials.CreateCombo(chain, tappedCell);
    }

    /// <summary>Moves all items of a group to the tapped cell and clears them there.</summary>
    IEnumerator<Wait> Gather(ChainInfo chain, Cell tappedCell)
    {
        foreach (var cell in chain.Cells)
        {
            if (!cell.HasContent) continue;
            cell.IsReservedToChange = true;
            var item = cell.CurrentItem!;
            item.SortingOrder += 30;  // in front of the items that it passes
            if (chain.CanGenerateCombo) item.Swell(.4f, GatherSeconds);
            item.Object.MoveTo(tappedCell.Position, GatherSeconds).With(Ease.InBack);
        }
        yield return Wait.Seconds(GatherSeconds);
        ClearChain(chain, tappedCell);
        foreach (var cell in chain.Cells) cell.IsReservedToChange = false;
    }
}

using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// Everything that lies in a cell: tiles, specials, obstacles, covers. It answers what the board asks of it and knows how to
/// leave (CellContent.Leaving.cs) and to move (CellContent.Moving.cs). Items live in the board's own space, not under their cells.
/// </summary>
public abstract partial class CellContent : Component
{
    Cell? currentCell;
    readonly Block look = new();
    bool isReserved;

    public Grid Grid { get; private set; } = null!;

    /// <summary>What is seen of it. Looks, squashes and bounces go here; the item's own object stands where the rules put it.</summary>
    public SceneObject Content { get; private set; } = null!;

    /// <summary>The middle of what is seen, from its own cell; larger items reach over others.</summary>
    protected virtual Vector3 Middle => Vector3.Zero;

    /// <summary>It has left the board: its cell counts as empty, even while it still flies.</summary>
    public bool IsRecycled { get; protected set; }

    /// <summary>It flies to its target or into a bottle.</summary>
    public bool IsMovingToTarget { get; protected set; }

    /// <summary>What the table of pieces says of it; null for tiles and what two specials make together.</summary>
    public Piece? Piece { get; internal set; }

    public int X { get; private set; }
    public int Y { get; private set; }

    public virtual Cell? CurrentCell
    {
        get => currentCell;
        set
        {
            if (currentCell == value) return;
            var before = currentCell;
            currentCell = value;
            if (before?.CurrentItem == this) before.CurrentItem = null;
            if (value != null) value.CurrentItem = this;
        }
    }

    protected override void Created()
    {
        Content = new SceneObject("content", Object);
        Content.Add(look);
    }

    /// <summary>Binds it to the board; each of its lives begins here.</summary>
    public void Init(Grid grid)
    {
        Grid = grid;
        OnItemCreated();
    }

    /// <summary>Back to how it was made. What the level says about it comes afterwards, in <see cref="SetUp"/>.</summary>
    public virtual void OnItemCreated()
    {
        Object.Scale = Vector3.One;
        Object.Angle = 0;
        ResetContentPose();  // motions of a life before end here
        IsRecycled = IsMovingToTarget = isReserved = isBursting = SpawnRecently = false;
        Fall.Reset();
        look.ClipArea = null;
        look.Layer = 0;
        CastShadow(true);
        Show();
    }

    /// <summary>What is seen of it comes back to where it belongs.</summary>
    internal void ResetContentPose()
    {
        Content.StopMotion();
        (Content.Position, Content.Scale, Content.Angle) = (Middle, Vector3.One, 0);
    }

    /// <summary>Colour, layers, stage: whatever the item reads from the level's description.</summary>
    public virtual void SetUp(RuntimeCellInfo info) { }

    /// <param name="resetPosition">Put it in the middle of the cell; else it stays where it is and may fall or fly there.</param>
    /// <param name="isCover">It covers the cell's item and does not take its place.</param>
    public void SetCurrentCell(Cell? cell, bool resetPosition = true, bool isCover = false, bool updateSorting = true)
    {
        CurrentCell = cell;
        if (cell == null) return;
        if (resetPosition) Object.Position = cell.Position;
        SetCurrentPos(cell.X, cell.Y, updateSorting);
        if (!isCover) cell.CurrentItem = this;
    }

    public void SetCurrentPos(int x, int y, bool updateSorting = true)
    {
        (X, Y) = (x, y);
        if (updateSorting) UpdateSortingLayer();
    }

    /// <summary>Its reaction; every kind has its own.</summary>
    public abstract void Hit(HitType type, MatchType colour);

    // What the board asks.
    public virtual ItemType ItemType => Piece?.Item ?? ItemType.None;
    public virtual MatchType MatchType { get; protected set; } = MatchType.None;

    /// <summary>May join a group.</summary>
    public virtual bool CanBeMatch => false;

    /// <summary>Joins groups of specials only.</summary>
    public virtual bool IsSpecialItem => false;

    /// <summary>Wobbles when tapped alone.</summary>
    public virtual bool CanBeTapped => false;
    public virtual bool CanShuffle => false;
    public virtual bool CanFall => true;

    /// <summary>Grass, frog bubbles and pumped balloons may take its cell.</summary>
    public virtual bool CanBeCapturedByJelly => false;

    /// <summary>Leaves the board where it lands on an exit.</summary>
    public virtual bool CanExitInFloor => false;

    /// <summary>Flies to the target panel when it counts.</summary>
    public virtual bool CanExitWithTarget => false;

    /// <summary>Bonus time and queued hits may fire it.</summary>
    public virtual bool CanHitBySpecialItem => false;
    public virtual bool BoosterWaterpipeCanBeUsed => true;
    public virtual bool BoosterTrowelCanBeUsed => true;

    /// <summary>Placed boosters and bonus rockets may take its place.</summary>
    public virtual bool CanReplacedByLevelBooster => false;
    public virtual bool IsDefinedInPreLevelDesign => false;

    /// <summary>How many accepted hits it still takes; bots and tests ask.</summary>
    public virtual int HitsLeft => 1;

    /// <summary>For a cell's part of an item over several cells: the item that holds the values of all.</summary>
    public virtual CellContent Master => this;

    /// <summary>It came out from under a cover.</summary>
    public virtual void ExtractRecent() { }

    public void ReservedForAnimation() => isReserved = true;
    public void UnreservedForAnimation() => isReserved = false;
    public bool IsReserved => isReserved;

    public virtual void Hide() => Content.Active = false;
    public virtual void Show() => Content.Active = true;

    // Who covers whom: upper rows lie over lower ones.
    public virtual int BaseSortingLayer => 10;
    public int SortingOrder { get => look.Order; set => look.Order = value; }

    /// <summary>From now on it lies over the panels around the board too, and far above the ground.</summary>
    protected void DrawOverPanels()
    {
        look.Layer = BoardVisuals.OverPanelsLayer;
        CastShadow(false);
    }

    void CastShadow(bool does)
    {
        if (Content.Find<Puppet>() is { } puppet) puppet.CastsShadow = does;
    }

    public virtual void UpdateSortingLayer() => SortingOrder = BaseSortingLayer - 3 * Y + 30;

    const int InFront = 100;

    /// <summary>For some seconds its neighbours cut nothing off: it jumps, or something shoots out of it.</summary>
    protected void BringToFront(double seconds)
    {
        UpdateSortingLayer();
        SortingOrder += InFront;
        Object.Later(seconds, () =>
        {
            if (CurrentCell != null && !IsRecycled) UpdateSortingLayer();
        });
    }

    public override string ToString() => $"{ItemType} at ({X}, {Y})";
}

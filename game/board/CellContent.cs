using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// Base class of everything that lies in a cell: tiles, specials, obstacles and covers. CellContent.Moving.cs holds the animations on the
/// board, CellContent.Leaving.cs the usual way in which items leave it, and CellContent.Flying.cs other ways that some items use.
/// </summary>
public abstract partial class CellContent : Component
{
    const int FrontOrderOffset = 100;

    /// <summary>Sets the drawing order of the item's pictures, and can hide a part of them.</summary>
    readonly Block drawBlock = new();
    Cell? currentCell;

    public Grid Grid { get; private set; } = null!;

    /// <summary>
    /// Holds the item's pictures. Animations such as squashing and shaking move only this object, and not the item's own object.
    /// </summary>
    public SceneObject Content { get; private set; } = null!;

    /// <summary>Where <see cref="Content"/> rests, relative to the item's own cell. Not zero for items that cover several cells.</summary>
    protected virtual Vector3 ContentOffset => Vector3.Zero;

    /// <summary>Whether the item is leaving the board or has left it. Its cell counts as empty, even while the item flies away.</summary>
    public bool IsLeaving { get; protected set; }

    /// <summary>Whether the item is flying to the target panel or into a bottle.</summary>
    public bool IsMovingToTarget { get; protected set; }

    /// <summary>The item's entry in Pieces.json. Null for coloured tiles, combos of specials and parts of large items.</summary>
    public Piece? Piece { get; internal set; }

    public virtual ItemType ItemType => Piece?.Item ?? ItemType.None;
    public virtual MatchType MatchType { get; protected set; } = MatchType.None;

    public int X { get; private set; }
    public int Y { get; private set; }

    /// <summary>
    /// The cell that the item lies in. Setting it also updates <see cref="Cell.CurrentItem"/> of the old and the new cell.
    /// </summary>
    public virtual Cell? CurrentCell
    {
        get => currentCell;
        set
        {
            if (currentCell == value) return;
            var previousCell = currentCell;
            currentCell = value;
            if (previousCell?.CurrentItem == this) previousCell.CurrentItem = null;
            if (value != null) value.CurrentItem = this;
        }
    }

    protected override void Created()
    {
        Content = new SceneObject("content", Object);
        Content.Add(drawBlock);
    }

    /// <summary>Puts the item on a board. A pooled item goes through this each time it is used again.</summary>
    public void Init(Grid grid)
    {
        Grid = grid;
        OnItemCreated();
    }

    /// <summary>
    /// Resets everything that an earlier use of a pooled item may have changed. <see cref="SetUp"/> is called afterwards.
    /// </summary>
    public virtual void OnItemCreated()
    {
        Object.Scale = Vector3.One;
        Object.Angle = 0;
        ResetContentPose();
        IsLeaving = false;
        IsMovingToTarget = false;
        IsReserved = false;
        shrinksWhenRemoved = false;
        SpawnRecently = false;
        Fall.Reset();
        drawBlock.ClipArea = null;
        drawBlock.Layer = 0;
        SetShadow(true);
        Show();
    }

    /// <summary>Stops the animations of <see cref="Content"/> and puts it back to its normal position, size and angle.</summary>
    internal void ResetContentPose()
    {
        Content.StopMotion();
        Content.Position = ContentOffset;
        Content.Scale = Vector3.One;
        Content.Angle = 0;
    }

    /// <summary>Adds a picture to the item's look. Pictures with a higher order are drawn over the others.</summary>
    protected Sprite AddPicture(string name, int order = 0) =>
        Content.Add(new Sprite { Picture = Run.Get<Pictures>().Of(name), Order = order });

    /// <summary>Reads what the level says about this item, such as its colour or the number of its layers.</summary>
    public virtual void SetUp(RuntimeCellInfo info) { }

    /// <param name="resetPosition">Moves the item to the centre of the cell at once. Pass false if it will fall or fly there.</param>
    public void SetCurrentCell(Cell? cell, bool resetPosition = true, bool updateSorting = true)
    {
        CurrentCell = cell;
        if (cell == null) return;
        if (resetPosition) Object.Position = cell.Position;
        SetCurrentPos(cell.X, cell.Y, updateSorting);
    }

    public void SetCurrentPos(int x, int y, bool updateSorting = true)
    {
        X = x;
        Y = y;
        if (updateSorting) UpdateSortingLayer();
    }

    /// <summary>Called when something hits the item. Every kind of item reacts in its own way.</summary>
    /// <param name="colour">The colour of the tile or special that caused the hit, or None.</param>
    public abstract void Hit(HitType type, MatchType colour);

    /// <summary>
    /// Called when the player taps the item and it is in no group. Tiles only wobble, specials fire, and most obstacles do nothing.
    /// </summary>
    public virtual void DoSingleClick()
    {
        if (!CanBeTapped) return;
        Grid.PlaySound("ALONE");
        Content.StopMotion(complete: true);
        var wobble = Content.Sequence();
        foreach (float angle in new float[] { 20, -20, 20, -20, 0 }) wobble.Then(Content.TurnTo(angle, .08));
        wobble.At(0, Content.ScaleTo(.8f, .1)).At(.1, Content.ScaleTo(1, .1));
    }

    /// <summary>Whether the item can be part of a group that one tap clears.</summary>
    public virtual bool CanBeMatch => false;

    /// <summary>
    /// Whether the item is a rocket, a bomb, a pinwheel or a combo of them. Specials only form groups with other specials.
    /// </summary>
    public virtual bool IsSpecialItem => false;

    /// <summary>Whether a tap on the item does something when it is in no group: tiles and some obstacles wobble, specials fire.</summary>
    public virtual bool CanBeTapped => false;
    public virtual bool CanShuffle => false;
    public virtual bool CanFall => true;

    /// <summary>
    /// Whether grass or a pumped balloon may replace the item, and whether a frog may cover it with a bubble. True for coloured tiles.
    /// </summary>
    public virtual bool CanBeCapturedByJelly => false;

    /// <summary>Whether the item leaves the board when it lands on an exit cell.</summary>
    public virtual bool CanExitInFloor => false;

    /// <summary>
    /// Whether the item flies to the target panel when it counts for a target. Others are counted at once and just disappear.
    /// </summary>
    public virtual bool CanExitWithTarget => false;

    /// <summary>Whether bonus time and the <see cref="HitQueue"/> may fire the item.</summary>
    public virtual bool CanHitBySpecialItem => false;
    public virtual bool BoosterWaterpipeCanBeUsed => true;
    public virtual bool BoosterTrowelCanBeUsed => true;

    /// <summary>Whether boosters and the rockets of bonus time may replace the item.</summary>
    public virtual bool CanReplacedByLevelBooster => false;

    /// <summary>
    /// Whether the level's design or its refill list gave this tile its colour. Boosters don't replace such a tile during a lesson.
    /// </summary>
    public virtual bool IsDefinedInPreLevelDesign => false;

    /// <summary>How many more hits the item needs until it leaves the board. Bots and tests read this.</summary>
    public virtual int HitsLeft => 1;

    /// <summary>
    /// The item itself. An item that covers several cells has a <see cref="BigItemPart"/> in each of its other cells, and the Master of
    /// these parts is the large item.
    /// </summary>
    public virtual CellContent Master => this;

    /// <summary>Called when the cover over this item has broken.</summary>
    public virtual void ExtractRecent() { }

    /// <summary>Whether the item waits in its cell, still hidden, while a picture of it flies there.</summary>
    public bool IsReserved { get; private set; }
    public void ReservedForAnimation() => IsReserved = true;
    public void UnreservedForAnimation() => IsReserved = false;

    public virtual void Hide() => Content.Active = false;
    public virtual void Show() => Content.Active = true;

    /// <summary>The drawing order before the row is taken into account: items of upper rows are drawn over those of lower rows.</summary>
    public virtual int BaseSortingLayer => 10;
    public int SortingOrder { get => drawBlock.Order; set => drawBlock.Order = value; }
    public virtual void UpdateSortingLayer() => SortingOrder = BaseSortingLayer - 3 * Y + 30;

    /// <summary>
    /// Draws the item over the panels around the board from now on. It gets no shadow there, because it is far above the ground.
    /// </summary>
    protected void DrawOverPanels()
    {
        drawBlock.Layer = BoardVisuals.OverPanelsLayer;
        SetShadow(false);
    }

    void SetShadow(bool isOn)
    {
        if (Content.Find<Puppet>() is { } puppet) puppet.CastsShadow = isOn;
    }

    /// <summary>Draws the item in front of its neighbours for some seconds, so that they don't hide parts of its animation.</summary>
    protected void BringToFront(double seconds)
    {
        UpdateSortingLayer();  // sets SortingOrder to its usual value
        SortingOrder += FrontOrderOffset;
        Object.Later(seconds, () =>
        {
            if (CurrentCell != null && !IsLeaving) UpdateSortingLayer();
        });
    }

    public override string ToString() => $"{ItemType} at ({X}, {Y})";
}

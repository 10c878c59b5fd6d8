using System.Collections.Immutable;
using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>What is seen and heard of the board beside its items. The rules only say what happened.</summary>
public sealed class BoardVisuals(Grid grid)
{
    /// <summary>The layer of what flies between the board and the panels around it.</summary>
    public const int OverPanelsLayer = 20;

    const int OverTheItems = 100, OverTheCrumbs = 105;
    const double SecondsBetweenFlashes = .3;
    double lastFlash = double.NegativeInfinity;
    BubbleCovers? bubbles;
    TilePops? pops;

    internal void Build()
    {
        var signs = new SceneObject("signs", grid.BoardRoot);
        var corner = new SceneObject("corner", grid.BoardRoot) { Position = new(-.5f, grid.RowCount + .5f, 0) };
        corner.Add(new BoardBackground(grid));
        pops = signs.Add(new TilePops(grid));
        signs.Add(new CellMarks(grid));
        bubbles = signs.Add(new BubbleCovers(grid));
        if (grid.Object.Parent?.FindBelow<Camera>() is not { } camera) return;
        var touch = grid.Object.Add(new BoardTouch(grid, camera));
        corner.Add(new GroupGlow(grid, touch));
        var canvas = Canvas.InFrontOf(camera);
        grid.ShuffleManager.ShuffleStarted += () => ShuffleText.ShowIn(canvas);
        if (grid.Run.Setup.RealTime) ReadWhatFallsIn();
    }

    /// <summary>Obstacles have pages of their own. What lies on the board is read behind the cover; nothing may wait for the rest amid play.</summary>
    void ReadWhatFallsIn()
    {
        var sprites = grid.Run.Get<SpriteContainer>();
        var level = grid.LevelManager;
        sprites.Pictures.Preload(level.CurrentLevelData.GetRuntimeSpawnInfo(level)
            .Select(item => sprites.GetSpriteByType(CoreTypeHelper.CovertSpawnTypeToItemType(item.Type), CoreTypeHelper.ConvertToMatchColor(item.Type))));
    }

    /// <summary>A special has appeared.</summary>
    public void ItemCreated(Cell cell)
    {
        PlayEffect("item-created", cell.Position);
        if (cell.CurrentItem is { } item) SpringUp(item);
    }

    /// <summary>A pinwheel's ray has turned a tile into this special.</summary>
    internal void ItemTurned(CellContent item)
    {
        PlayEffect("pinwheel-item", item.Object.Position);
        item.SortingOrder = Spotlight.LitOrder;
        SpringUp(item);
    }

    static void SpringUp(CellContent item)
    {
        item.Content.Scale = new(.3f, .3f, 1);
        item.Content.Sequence()
            .Then(item.Content.ScaleTo(1.25f, .14).With(Ease.OutQuad))
            .Then(item.Content.ScaleTo(1, .26).With(Ease.OutBack));
    }

    internal void TileGone(SolidColor tile) => pops?.Add(tile);

    internal void TileHit(SolidColor tile)
    {
        if (grid.Clock.Time - popsSince > ManySeconds) (popsSince, popsCount) = (grid.Clock.Time, 0);
        PlayEffect((popsCount++ < Many ? popOf : crumbsOf)[(int)tile.MatchType], tile.Object.Position);
    }

    // PERF: where half the board bursts at once, a few crumbs a tile say the same.
    const int Many = 14;
    const double ManySeconds = .6;
    double popsSince;
    int popsCount;

    static readonly ImmutableArray<string> popOf = [.. Colours("tile-pop")], crumbsOf = [.. Colours("tile-crumbs")];
    static IEnumerable<string> Colours(string burst) => Enumerable.Range(0, 6).Select(colour => $"{burst}-{((MatchType)colour).ColourName()}");

    public void BubbleChanged(Cell cell)
    {
        bubbles?.Show(cell);
        if (!cell.HasBubble) PlayEffect("bubble-pop", cell.Position);
    }

    /// <summary>A bomb goes off. Of many at once only the first flashes: the others would blind the player.</summary>
    internal void PlayBombBlast(Vector3 place)
    {
        bool flashes = grid.Clock.Time - lastFlash >= SecondsBetweenFlashes;
        if (flashes) lastFlash = grid.Clock.Time;
        PlayEffectInFront(flashes ? "bomb-blast" : "bomb-blast-beside", place);
    }

    /// <summary>A burst that the crumbs of all it breaks must not hide.</summary>
    internal void PlayEffectInFront(string effect, Vector3 place) => grid.BoardRoot.Throw(effect, place).Order = OverTheCrumbs;

    /// <summary>Something rushes through a cell: what lies on both sides of its way gives way.</summary>
    internal void PushNeighboursAside(Cell? cell, bool isHorizontal)
    {
        const float aside = .13f;
        if (cell == null || grid.Run.Setup.Unseen) return;  // PERF: bots play thousands of rockets
        foreach (var beside in cell.GetNeighbours())
            if (beside.HasContent && (beside.X == cell.X) == isHorizontal) beside.CurrentItem!.Push((beside.Position - cell.Position) * aside);
    }

    /// <summary>A burst at a place of the board's own space.</summary>
    public void PlayEffect(string effect, Vector3 place) => grid.BoardRoot.Throw(effect, place).Order = OverTheItems;

    /// <summary>Whoever owns the camera steps back, to show what stands above the board, and comes near again.</summary>
    public event Action<bool> ZoomedOutChanged = _ => { };
    internal void SetZoomedOut(bool away) => ZoomedOutChanged(away);

    internal void PlaySound(string name, int rise) => grid.Run.Get<Sounds>().Play(name, rise);
}

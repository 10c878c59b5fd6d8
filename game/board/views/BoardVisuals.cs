using System.Collections.Immutable;
using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// Everything on the board that the player sees and hears besides the items themselves: background, signs, bubbles, effects and sounds.
/// Nothing here changes the game's state.
/// </summary>
public sealed class BoardVisuals(Grid grid)
{
    /// <summary>The drawing layer over the panels around the board, for everything that flies to them.</summary>
    public const int OverPanelsLayer = 20;

    const int OverItemsOrder = 100, FrontOrder = 105;
    const double SecondsBetweenFlashes = .3;
    const int MaxLargeHitEffects = 14;
    const double HitCountSeconds = .6;

    static readonly ImmutableArray<string> largeHitEffects = [.. EffectsForColours("tile-pop")];
    static readonly ImmutableArray<string> smallHitEffects = [.. EffectsForColours("tile-crumbs")];

    double lastFlash = double.NegativeInfinity;
    double hitCountStart;
    int hitCount;
    BubbleCovers? bubbles;
    TilePops? pops;

    /// <summary>Raised when the camera should zoom out, to show what is above the board (true), or zoom in again (false).</summary>
    public event Action<bool> ZoomedOutChanged = _ => { };
    internal void SetZoomedOut(bool isZoomedOut) => ZoomedOutChanged(isZoomedOut);

    static IEnumerable<string> EffectsForColours(string effect) =>
        Enumerable.Range(0, 6).Select(colour => $"{effect}-{((MatchType)colour).ColourName()}");

    internal void Build()
    {
        var signs = new SceneObject("signs", grid.BoardRoot);
        var corner = new SceneObject("corner", grid.BoardRoot) { Position = new(-.5f, grid.RowCount + .5f, 0) };
        corner.Add(new BoardBackground(grid));
        pops = signs.Add(new TilePops(grid));
        signs.Add(new CellMarks(grid));
        bubbles = signs.Add(new BubbleCovers(grid));

        // The rest needs a camera. Boards in tests may have none.
        if (grid.Object.Parent?.FindBelow<Camera>() is not { } camera) return;
        var touch = grid.Object.Add(new BoardTouch(grid, camera));
        corner.Add(new GroupGlow(grid, touch));
        var canvas = Canvas.InFrontOf(camera);
        grid.ShuffleManager.ShuffleStarted += () => ShuffleText.ShowIn(canvas);
        if (grid.Run.Setup.RealTime) LoadSpawnedPictures();  // simulated runs don't need this: their clock stops while a picture loads
    }

    /// <summary>
    /// Loads the pictures of the items that the spawners will make. Otherwise the game would have to wait for them during play. The items
    /// that lie on the board from the start are loaded before the player sees the board.
    /// </summary>
    void LoadSpawnedPictures()
    {
        var sprites = grid.Run.Get<SpriteContainer>();
        var level = grid.LevelManager;
        sprites.Pictures.Preload(level.CurrentLevelData.GetRuntimeSpawnInfo(level).Select(item => PictureOf(item.Type)));

        Picture PictureOf(SpawnType type) =>
            sprites.GetSpriteByType(CoreTypeHelper.CovertSpawnTypeToItemType(type), CoreTypeHelper.ConvertToMatchColor(type));
    }

    /// <summary>Plays an effect over the items.</summary>
    /// <param name="position">Relative to <see cref="Grid.BoardRoot"/>, like the positions of cells and items.</param>
    public void PlayEffect(string effect, Vector3 position) => grid.BoardRoot.StartBurst(effect, position).Order = OverItemsOrder;

    /// <summary>Plays an effect in front of the other effects, so that the pieces of broken items don't hide it.</summary>
    internal void PlayEffectInFront(string effect, Vector3 position) => grid.BoardRoot.StartBurst(effect, position).Order = FrontOrder;

    internal void PlaySound(string name, int pitchStep) => grid.Run.Get<Sounds>().Play(name, pitchStep);

    /// <summary>Plays the effects for a special that has been created in the cell.</summary>
    public void PlayCreationEffects(Cell cell)
    {
        PlayEffect("item-created", cell.Position);
        if (cell.CurrentItem is { } item) SpringUp(item);
    }

    /// <summary>Plays the effects for a tile that a pinwheel's ray has turned into this special.</summary>
    internal void ShowTileTurnedIntoSpecial(CellContent special)
    {
        PlayEffect("pinwheel-item", special.Object.Position);
        special.SortingOrder = Spotlight.LitOrder;
        SpringUp(special);
    }

    /// <summary>Lets the item grow quickly from a small size, a little too large at first.</summary>
    static void SpringUp(CellContent item)
    {
        item.Content.Scale = new(.3f, .3f, 1);
        item.Content.Sequence()
            .Then(item.Content.ScaleTo(1.25f, .14).With(Ease.OutQuad))
            .Then(item.Content.ScaleTo(1, .26).With(Ease.OutBack));
    }

    /// <summary>Shows how a cleared tile swells and disappears.</summary>
    internal void ShowTilePop(SolidColor tile) => pops?.Add(tile);

    /// <summary>Lets pieces fly off a tile that has been hit. PERF: after many hits in a short time, only a few small pieces.</summary>
    internal void ShowTileHit(SolidColor tile)
    {
        if (grid.Clock.Time - hitCountStart > HitCountSeconds)
        {
            hitCountStart = grid.Clock.Time;
            hitCount = 0;
        }
        var effects = hitCount < MaxLargeHitEffects ? largeHitEffects : smallHitEffects;
        hitCount++;
        PlayEffect(effects[(int)tile.MatchType], tile.Object.Position);
    }

    /// <summary>Called when a cell has got or lost its bubble.</summary>
    public void UpdateBubble(Cell cell)
    {
        bubbles?.Update(cell);
        if (!cell.HasBubble) PlayEffect("bubble-pop", cell.Position);
    }

    /// <summary>
    /// Plays the explosion of a bomb. If several explode at once, only the first one flashes, because many flashes would blind the player.
    /// </summary>
    internal void PlayBombBlast(Vector3 position)
    {
        bool hasFlash = grid.Clock.Time - lastFlash >= SecondsBetweenFlashes;
        if (hasFlash) lastFlash = grid.Clock.Time;
        PlayEffectInFront(hasFlash ? "bomb-blast" : "bomb-blast-beside", position);
    }

    /// <summary>Pushes the items on both sides of a cell aside for a moment, because something rushes through the cell.</summary>
    /// <param name="isHorizontal">The direction of what rushes through. With true, the items above and below the cell are pushed.</param>
    internal void PushNeighboursAside(Cell? cell, bool isHorizontal)
    {
        const float distance = .13f;
        if (cell == null) return;
        if (grid.Run.Setup.Unseen) return;  // PERF: bots fire thousands of rockets, and nobody sees them
        foreach (var neighbour in cell.GetNeighbours())
        {
            bool isAboveOrBelow = neighbour.X == cell.X;
            if (neighbour.HasContent && isAboveOrBelow == isHorizontal)
                neighbour.CurrentItem!.Push((neighbour.Position - cell.Position) * distance);
        }
    }
}

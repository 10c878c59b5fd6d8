using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Shop;

/// <summary>The tiled alcove with its shelves. The cards drop onto them one after the other.</summary>
static class Shelves
{
    public const double ItemSpawnDelay = .1;

    const float Height = 932, Rim = 24, ShelfHeight = 436, Tile = 128, Drop = 40, Closer = 24;
    const double DropSeconds = .3, FirstAfter = .1;
    const int InSight = 2;

    /// <summary>With more shelves than fit, it scrolls.</summary>
    public static Component Alcove(float width, IReadOnlyList<Component[]> shelves)
    {
        foreach (var (place, card) in shelves.SelectMany(shelf => shelf).Index()) Appear(card, FirstAfter + place * ItemSpawnDelay);
        // Closer together, the next shelf peeps in and tells that there is more.
        bool scrolls = shelves.Count > InSight;
        var column = Column(scrolls ? -Closer : 0, Each(shelves, cards => Shelf(width, cards))).Pad(0, scrolls ? 34 : 48, 0, 12);
        Component goods = scrolls ? Scroll(column).Size(width, Height) : column.At(.5f, 0);
        return Layers(Tiles(width - 2 * Rim).At(.5f, 0, 0, Rim), goods).Size(width, Height).On("shop-alcove");
    }

    /// <summary>No shelf with one lonely card.</summary>
    public static IEnumerable<Component[]> Evenly(IReadOnlyList<Component> cards, int most)
    {
        int shelves = (cards.Count + most - 1) / most;
        return shelves == 0 ? [] : cards.Chunk((cards.Count + shelves - 1) / shelves);
    }

    static Component Tiles(float width)
    {
        const int Rows = 7;
        int columns = (int)MathF.Round(width / Tile);
        return Grid(columns, 0, Each(Enumerable.Range(0, columns * Rows), _ => Icon("shop-tiles").Size(width / columns, (Height - 2 * Rim) / Rows)));
    }

    static Component Shelf(float width, Component[] cards) => Layers(
        Space(width + 8, 96).On("shop-shelf").At(.5f, 0, 0, ShopItem_V2.Height - 14),
        Row(cards.Length > 3 ? 28 : 20, cards).High(ShopItem_V2.Height).At(.5f, 0)).Size(width, ShelfHeight);

    static void Appear(Component card, double after)
    {
        card.Object.Scale = default;
        card.Object.Later(after, () =>
        {
            card.Seat().Offset = new(0, -Drop);
            card.Object.Scale = new(.92f, 1.06f, 1);
            card.Slide(Vector2.Zero, DropSeconds / 2).With(Ease.InQuad);
            card.Object.ScaleTo(new Vector3(1.05f, .94f, 1), DropSeconds / 2).With(Ease.InQuad);
            card.Object.ScaleTo(1, DropSeconds / 2).With(Ease.OutBack).After(DropSeconds / 2);
        });
    }
}

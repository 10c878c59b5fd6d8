using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Shop;

/// <summary>Makes the alcove in the shop's wall: tiles, and shelves onto which the cards drop one after the other.</summary>
static class Shelves
{
    const float Height = 932, Rim = 24, ShelfHeight = 436, TileWidth = 128, DropHeight = 40, OverlapIfScrolling = 24;
    const double DropSeconds = .3, FirstCardDelay = .1, ItemSpawnDelay = .1;
    const int VisibleShelves = 2;

    /// <param name="shelves">The cards of each shelf. If there are more shelves than fit, the player can scroll.</param>
    public static Component Alcove(float width, IReadOnlyList<Component[]> shelves)
    {
        foreach (var (index, card) in shelves.SelectMany(shelf => shelf).Index())
            DropOntoShelf(card, FirstCardDelay + index * ItemSpawnDelay);

        // If the player can scroll, the shelves stand closer together, so that a part of the next shelf is visible.
        bool scrolls = shelves.Count > VisibleShelves;
        float gap = scrolls ? -OverlapIfScrolling : 0;
        var column = Column(gap, Each(shelves, cards => Shelf(width, cards))).Pad(0, scrolls ? 34 : 48, 0, 12);
        Component content = scrolls ? Scroll(column).Size(width, Height) : column.At(.5f, 0);
        return Layers(Tiles(width - 2 * Rim).At(.5f, 0, 0, Rim), content).Size(width, Height).On("shop-alcove");
    }

    /// <summary>Puts the cards on as few shelves as possible, with the same number on each. The last shelf may get fewer.</summary>
    public static IEnumerable<Component[]> SplitEvenly(IReadOnlyList<Component> cards, int maxPerShelf)
    {
        int shelfCount = (cards.Count + maxPerShelf - 1) / maxPerShelf;
        if (shelfCount == 0) return [];
        int cardsPerShelf = (cards.Count + shelfCount - 1) / shelfCount;
        return cards.Chunk(cardsPerShelf);
    }

    static Component Tiles(float width)
    {
        const int Rows = 7;
        int columns = (int)MathF.Round(width / TileWidth);
        float tileHeight = (Height - 2 * Rim) / Rows;
        return Grid(columns, 0, Each(Enumerable.Range(0, columns * Rows), _ => Icon("shop-tiles").Size(width / columns, tileHeight)));
    }

    static Component Shelf(float width, Component[] cards) => Layers(
        Space(width + 8, 96).On("shop-shelf").At(.5f, 0, 0, ShopItem_V2.Height - 14),
        // More than three cards are always small ones, which leave room for wider gaps.
        Row(cards.Length > 3 ? 28 : 20, cards).High(ShopItem_V2.Height).At(.5f, 0)).Size(width, ShelfHeight);

    /// <summary>Hides the card, and lets it drop onto its shelf after the delay.</summary>
    static void DropOntoShelf(Component card, double delaySeconds)
    {
        card.Object.Scale = default;
        card.Object.Later(delaySeconds, () =>
        {
            // The card is a little stretched while it falls, and squashed when it lands. Then it springs back.
            card.Layout().Offset = new(0, -DropHeight);
            card.Object.Scale = new(.92f, 1.06f, 1);
            card.Slide(Vector2.Zero, DropSeconds / 2).With(Ease.InQuad);
            card.Object.ScaleTo(new Vector3(1.05f, .94f, 1), DropSeconds / 2).With(Ease.InQuad);
            card.Object.ScaleTo(1, DropSeconds / 2).With(Ease.OutBack).After(DropSeconds / 2);
        });
    }
}

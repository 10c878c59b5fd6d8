using System.Numerics;
using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.Meta;

/// <summary>
/// Arranges the icons along one edge of the map. A column holds about six icons and has a coloured rail behind it. Icons that don't fit
/// begin another column, nearer to the middle of the screen.
/// </summary>
/// <param name="isAtEnd">Whether this is the edge where reading ends: right in English, left in Persian.</param>
sealed class IconSide(bool isAtEnd) : Box
{
    const float Top = 120, Bottom = 204, Edge = 18, ColumnWidth = 164, RailWidth = 156, RailRound = 56, RailPad = 6;
    const int IconsPerColumn = 6, MaxColumns = 4;
    const double MoveSeconds = .2;

    static readonly SKColor railColour = new(0x8C0B4A5A);

    /// <summary>How an icon moves to a new place, and how it grows when it appears.</summary>
    sealed class Motion
    {
        public Vector2 From, To;
        public double MoveStart, AppearStart;

        /// <summary>
        /// The number of the last layout that contained the icon. If it isn't the previous one, the icon has just appeared.
        /// </summary>
        public long LastLayout;
    }

    readonly Dictionary<PartLayout, Motion> motions = [];
    readonly float[] columnHeights = new float[MaxColumns];

    /// <summary>Counts layouts, not frames, because hidden screens have frames without a layout.</summary>
    long layoutNumber;

    /// <summary>How far the columns reach from the edge of the screen towards its middle.</summary>
    public float Reach { get; private set; }

    public static IconSide Of(IEnumerable<Component> icons, bool isAtEnd)
    {
        var side = Part(isAtEnd ? "end icons" : "start icons", new IconSide(isAtEnd))
            .Holding(Each(Enumerable.Range(0, MaxColumns), _ => Plate(railColour, RailRound).Named("rail"))).Holding([.. icons]).Fill();
        side.Object.Add<IconRefresher>();
        return side;
    }

    public override Vector2 Measure(AvailableSpace space)
    {
        foreach (var layout in CollectParts()) layout.Measure(new(MapIcon.Side, space.Height));
        return default;  // this box fills the whole screen anyway
    }

    protected override void ArrangeParts(Vector2 size)
    {
        float maxColumnHeight = size.Y - Top - Bottom;
        float scale = Math.Min(1, maxColumnHeight / (IconsPerColumn * MapIcon.CellHeight));
        layoutNumber++;
        ArrangeIcons(sizeInside: size, maxColumnHeight, scale);
        ArrangeRails(sizeInside: size, scale);
        Reach = ReachOfColumns(scale);
    }

    float ReachOfColumns(float scale)
    {
        int columnCount = columnHeights.Count(height => height > 0);
        if (columnCount == 0) return 0;
        return Edge + ((columnCount - 1) * ColumnWidth + RailWidth) * scale;
    }

    void ArrangeIcons(Vector2 sizeInside, float maxColumnHeight, float scale)
    {
        Array.Clear(columnHeights);
        int column = 0;
        int firstIcon = MaxColumns;  // the first parts are the coloured rails, one behind each column
        for (int i = firstIcon; i < PartsToArrange.Count; i++)
        {
            var icon = PartsToArrange[i];
            float iconHeight = icon.DesiredSize.Y;
            // + 1, because scaled heights aren't exact
            bool isColumnFull = (columnHeights[column] + iconHeight) * scale > maxColumnHeight + 1;
            if (isColumnFull && column < MaxColumns - 1) column++;

            var motion = UpdateMotion(icon, new(column * ColumnWidth, columnHeights[column] + iconHeight / 2));
            Put(icon, CurrentPlace(motion), icon.DesiredSize, scale, sizeInside);

            // Put() has just set the icon's full scale. An icon that has just appeared still grows to that scale.
            icon.Object.Scale *= (float)Ease.OutBack.Apply(ShareSince(motion.AppearStart));
            columnHeights[column] += iconHeight;
        }
    }

    /// <summary>Makes the rail behind each column as long as the column. If the column is empty, its rail is invisible.</summary>
    void ArrangeRails(Vector2 sizeInside, float scale)
    {
        for (int column = 0; column < MaxColumns && column < PartsToArrange.Count; column++)
        {
            var rail = PartsToArrange[column];  // the list contains the rails first, then the icons
            float columnHeight = columnHeights[column];
            Vector2 railSize = columnHeight == 0 ? default : new(RailWidth, columnHeight + 2 * RailPad);
            Vector2 railMiddle = new(column * ColumnWidth, columnHeight / 2);  // measured from the top middle of the first column
            Put(rail, railMiddle, railSize, scale, sizeInside);
        }
    }

    /// <summary>Lets the icon grow at its place if it has just appeared. Otherwise it moves from its old place to this one.</summary>
    Motion UpdateMotion(PartLayout icon, Vector2 place)
    {
        if (!motions.TryGetValue(icon, out var motion))
        {
            motion = new() { LastLayout = long.MinValue };  // no layout has contained it yet
            motions[icon] = motion;
        }
        bool hasJustAppeared = motion.LastLayout < layoutNumber - 1;
        if (hasJustAppeared)
        {
            motion.From = place;
            motion.To = place;
            motion.AppearStart = Clock.Real;
        }
        else if (motion.To != place)
        {
            motion.From = CurrentPlace(motion);
            motion.To = place;
            motion.MoveStart = Clock.Real;
        }
        motion.LastLayout = layoutNumber;
        return motion;
    }

    Vector2 CurrentPlace(Motion motion) => Vector2.Lerp(motion.From, motion.To, (float)ShareSince(motion.MoveStart));

    /// <returns>How much of a movement is done, from 0 to 1. The movement began at the given time.</returns>
    double ShareSince(double start) => Math.Min(1, (Clock.Real - start) / MoveSeconds);

    /// <param name="middle">The middle of the part before scaling, measured from the top of the outer column.</param>
    void Put(PartLayout layout, Vector2 middle, Vector2 partSize, float scale, Vector2 sizeInside)
    {
        float distanceFromEdge = Edge + (RailWidth / 2 + middle.X) * scale;
        float x = isAtEnd ? sizeInside.X - distanceFromEdge : distanceFromEdge;
        float y = Top + middle.Y * scale;
        Place(layout, x - partSize.X / 2, y - partSize.Y / 2, partSize, sizeInside);
        layout.Object.Scale = new(scale, scale, 1);
    }
}

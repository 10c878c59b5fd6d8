using System.Numerics;
using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.Meta;

/// <summary>The icons along one edge of the map, on rails. Six fill its height; what doesn't fit begins a further column, inward.</summary>
sealed class IconSide(bool isAtEnd) : Box
{
    const float Top = 120, Bottom = 204, Edge = 18, ColumnWidth = 164, RailWidth = 156, RailRound = 56, RailPad = 6;
    const int InAColumn = 6, MostColumns = 4;
    const double MoveSeconds = .2;

    static readonly SKColor railColour = new(0x8C0B4A5A);

    /// <summary>An icon on its way to its place, and how far it has popped in.</summary>
    sealed class Motion
    {
        public Vector2 From, To;
        public double LeftAt, CameAt;
        public long SeenInLayout;
    }

    readonly Dictionary<Seat, Motion> motions = [];
    readonly float[] lengths = new float[MostColumns];

    // Not the frames: those that nobody sees are not laid out.
    long layouts;

    public static IconSide Of(IEnumerable<Component> icons, bool isAtEnd)
    {
        var side = Part(isAtEnd ? "end icons" : "start icons", new IconSide(isAtEnd))
            .Holding(Each(Enumerable.Range(0, MostColumns), _ => Plate(railColour, RailRound).Named("rail"))).Holding([.. icons]).Fill();
        side.Object.Add<IconWatch>();
        return side;
    }

    public override Vector2 Measure(AvailableSpace room)
    {
        foreach (var seat in Seats) seat.Measure(new(MapIcon.Side, room.Height));
        return default;
    }

    protected override void ArrangeSeats(Vector2 size)
    {
        float height = size.Y - Top - Bottom, scale = Math.Min(1, height / (InAColumn * MapIcon.CellHeight));
        layouts++;
        Array.Clear(lengths);
        int column = 0;
        for (int i = MostColumns; i < SeatsToArrange.Count; i++)
        {
            var icon = SeatsToArrange[i];
            if (column < MostColumns - 1 && (lengths[column] + icon.DesiredSize.Y) * scale > height + 1) column++;
            var motion = Follow(icon, new(column * ColumnWidth, lengths[column] + icon.DesiredSize.Y / 2));
            Put(icon, PlaceOf(motion), icon.DesiredSize, scale, size);
            icon.Object.Scale *= (float)Ease.OutBack.Apply(Share(motion.CameAt));
            lengths[column] += icon.DesiredSize.Y;
        }
        for (int i = 0; i < MostColumns && i < SeatsToArrange.Count; i++)
            Put(SeatsToArrange[i], new(i * ColumnWidth, lengths[i] / 2), lengths[i] == 0 ? default : new(RailWidth, lengths[i] + 2 * RailPad), scale, size);
    }

    Motion Follow(Seat icon, Vector2 place)
    {
        if (!motions.TryGetValue(icon, out var motion)) motions[icon] = motion = new() { SeenInLayout = long.MinValue };
        if (motion.SeenInLayout < layouts - 1) (motion.From, motion.To, motion.CameAt) = (place, place, Clock.Real);
        else if (motion.To != place) (motion.From, motion.To, motion.LeftAt) = (PlaceOf(motion), place, Clock.Real);
        motion.SeenInLayout = layouts;
        return motion;
    }

    Vector2 PlaceOf(Motion motion) => Vector2.Lerp(motion.From, motion.To, (float)Share(motion.LeftAt));
    double Share(double since) => Math.Min(1, (Clock.Real - since) / MoveSeconds);

    /// <param name="middle">At full size, from the top of the outer column.</param>
    void Put(Seat seat, Vector2 middle, Vector2 own, float scale, Vector2 size)
    {
        float inward = Edge + (RailWidth / 2 + middle.X) * scale;
        Place(seat, (isAtEnd ? size.X - inward : inward) - own.X / 2, Top + middle.Y * scale - own.Y / 2, own, size);
        seat.Object.Scale = new(scale, scale, 1);
    }
}

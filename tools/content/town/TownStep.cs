using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>
/// Paints the ground of the garden town in large pieces, <c>town-ground-0</c> and on: a thousand tiles drawn one by one would
/// cost as much as everything else on the map. <c>town-dry-0</c> and on are the same before anything is restored. All pieces lie
/// right when they are drawn at the fountain.
/// </summary>
sealed class TownStep : IBuildStep
{
    const string GroundFile = "town/ground.json", PlanFile = "data/town.json";
    // Pieces overlap: their smooth edges would let a line shine through.
    const int Side = 1024, Overlap = 2, Whole = Side + Overlap * 2;
    const int HalfTile = 64, QuarterTile = 32, Highest = 420;

    // In pieces around the fountain: what the widest and the highest window show.
    const int Left = -2, Right = 2, Top = -1, Bottom = 1;

    public void Build(Workshop shop)
    {
        if (!shop.Has(GroundFile)) return;
        if (TownFiles.Read<TownGround>(shop, GroundFile) is not { } ground || TownFiles.Read<TownPlan>(shop, PlanFile) is not { } plan) return;
        Paint(shop, "town-ground", ground, plan, isDry: false);
        Paint(shop, "town-dry", ground, plan, isDry: true);
    }

    static void Paint(Workshop shop, string name, TownGround ground, TownPlan plan, bool isDry)
    {
        string state = isDry ? "Ruined" : "Restored";
        var paving = new Paving(ground.Paths, isDry);
        var outside = plan.Elements.Where(e => e.Layer == "Outside" && e.State == state).OrderBy(e => e.X + e.Y + e.Depth).ToList();
        int number = 0;
        for (int y = Top; y < Bottom; y++)
            for (int x = Left; x < Right; x++)
                shop.Shared<PictureJobs>().Add(new($"{name}-{number++}", name, new Piece(x * Side, y * Side, isDry, shop).Draw(paving, ground.Channels, outside), GroundFile));
    }

    /// <summary>A square of the ground, in pixels from the fountain.</summary>
    sealed class Piece(int left, int top, bool isDry, Workshop shop)
    {
        /// <summary>Bright air over the land behind the walls, which stand nine tiles from the fountain.</summary>
        string Haze => $"<path d=\"M0 -576L6000 2424V-9000H-6000V2424Z\" fill=\"{(isDry ? "#EDEBCB" : "#EAF6DC")}\" fill-opacity=\".5\"/>";

        readonly StringBuilder svg = new($"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{Whole}\" height=\"{Whole}\" viewBox=\"{left - Overlap} {top - Overlap} {Whole} {Whole}\" data-anchor=\"0 0\">");

        public string Draw(Paving paving, TownChannel[] channels, List<TownThing> outside)
        {
            for (int y = -60; y < 60; y++)
                for (int x = -60; x < 60; x++)
                    if (IsSeen(x + .5, y + .5, HalfTile))
                        foreach (string picture in paving.PicturesOf(x, y)) Lay(picture, x + .5, y + .5);
            foreach (var channel in channels) Lay(channel);
            foreach (var thing in outside)
                if (IsSeen(thing.X, thing.Y, Highest)) Stand(thing);
            return svg.Append(Haze).Append("</svg>").ToString();
        }

        static (double X, double Y) Pixel(double x, double y) => ((x - y) * HalfTile, (x + y) * QuarterTile);

        bool IsSeen(double x, double y, int reach)
        {
            var (px, py) = Pixel(x, y);
            return px > left - reach && px < left + Side + reach && py > top - reach && py < top + Side + reach;
        }

        void Lay(TownChannel channel)
        {
            bool isAlongX = channel.File.EndsWith("-x", StringComparison.Ordinal);
            if (isDry && channel.File.Contains("-cover-", StringComparison.Ordinal)) return;
            string picture = isDry ? $"{channel.File}-dry" : channel.File;
            for (int i = 0; i < channel.Pieces; i++)
            {
                double x = channel.X + (isAlongX ? i : 0), y = channel.Y + (isAlongX ? 0 : i);
                if (IsSeen(x, y, HalfTile)) Lay(picture, x, y);
            }
        }

        void Lay(string picture, double x, double y)
        {
            var (px, py) = Pixel(x, y);
            Use(picture, px - HalfTile, py - HalfTile, HalfTile * 2, HalfTile * 2);
        }

        void Stand(TownThing thing)
        {
            var (px, py) = Pixel(thing.X, thing.Y);
            var picture = PictureSize.Read(shop.Read($"pictures/town/{thing.File}.svg"));
            Use(thing.File, px - picture.AnchorX * thing.Scale, py - picture.AnchorY * thing.Scale, picture.Width * thing.Scale, picture.Height * thing.Scale);
        }

        void Use(string picture, double x, double y, double width, double height) =>
            svg.Append($"<use href=\"picture:{picture}\" x=\"{x:0.##}\" y=\"{y:0.##}\" width=\"{width:0.##}\" height=\"{height:0.##}\"/>");
    }
}

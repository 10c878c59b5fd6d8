using System.Numerics;
using SkiaSharp;
using Wemble.Board;
using Wemble.Level;
using MatchType = Wemble.Board.MatchType;

namespace Wemble.Stage;

/// <summary>
/// Films a level while it is played, one strip for each thing that is done: <c>3,4</c> taps a cell; <c>hit@3,4</c> is a clear beside
/// it, <c>blast@3,4</c> a special's hit; <c>trowel@3,4</c> uses a tool; <c>rocket@3,4</c>, <c>IceCream-2@3,4</c>,
/// <c>Candy-red-1@3,4</c> put an item there, <c>bubble@3,4</c> a cover over it. <c>wait@1</c> lets time go by, <c>shuffle</c> deals anew, <c>win</c> reaches all goals.
/// </summary>
sealed class PlayCommand
{
    const double MostSeconds = 8;

    readonly LevelGame game;
    readonly Options options;
    readonly Run run;
    readonly List<Filmstrip> strips = [];

    PlayCommand(LevelGame game, Options options) => (this.game, this.options, run) = (game, options, game.Run);

    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } level) return Program.Fail("Which level? stage play N --taps \"x,y ...\" --out FILE.png");
        using var game = new LevelGame(level, options.Int("seed", 1), draws: true);
        game.Run.Logged += Console.Error.WriteLine;
        game.SetUp(options);
        game.Open();
        new PlayCommand(game, options).Play();
        return 0;
    }

    void Play()
    {
        foreach (string deed in options.List("taps"))
            if (Do(deed)) strips.Add(Film(deed));
        if (strips.Count == 0) strips.Add(Film("start"));
        Filmstrip.Save(strips, options.Text("out", $"out/play-{Path.GetFileNameWithoutExtension(options.Words[0])}.png"));
    }

    /// <returns>False for what only prepares the board.</returns>
    bool Do(string deed)
    {
        if (deed == "win")
        {
            Win();
            return true;
        }
        if (deed == "shuffle")
        {
            game.Grid.ShuffleManager.Shuffle();
            return true;
        }
        if (deed.Split('@') is not [var name, var place])
        {
            game.Grid.UserClickOnCell(game.CellAt(deed));
            return true;
        }
        if (name == "wait")
        {
            run.Play(double.Parse(place, System.Globalization.CultureInfo.InvariantCulture));
            return false;
        }
        var cell = game.CellAt(place);
        switch (name)
        {
            case "hit": cell.Hit(HitType.NeighbourItem, ColourOf(cell.CurrentItem)); return true;
            case "blast": cell.Hit(HitType.SpecialItem); return true;
            case "trowel" or "pipe" or "rake": game.Begin(name, cell); return true;
            case "bubble": cell.AddBubble(); break;
            default: Put(name.Split('-'), cell); break;
        }
        run.Play(.2);
        return false;
    }

    void Win()
    {
        foreach (var target in game.Level.Targets.GetTargets())
            while (!target.IsReached) game.Level.Targets.Decrease(target.Type, target.Color);
        run.Step();
    }

    static MatchType ColourOf(CellContent? item) => (item as ICover)?.SubItem?.MatchType ?? (item?.Master as YarnBasket)?.Balls.FirstOrDefault() ?? item?.MatchType ?? MatchType.None;

    void Put(string[] words, Cell cell)
    {
        var type = Enum.TryParse(words[0], ignoreCase: true, out RuntimeTileType known) ? known
            : throw new FormatException($"'{words[0]}' is no item: there are {string.Join(", ", Enum.GetNames<RuntimeTileType>())}");
        var info = new RuntimeCellInfo(type, MatchType.None) { HasBaseTile = true };
        foreach (string word in words.Skip(1))
            if (int.TryParse(word, out int layers)) info.LayerCount = layers;
            else info.TileColor = Enum.Parse<MatchType>(word, ignoreCase: true);
        cell.CurrentItem?.RemoveForceWithoutTargetCheck();
        game.Grid.LevelBuilder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y).SetCurrentCell(cell);
    }

    /// <summary>Until the board lies still, or for as long as was asked for.</summary>
    Filmstrip Film(string word)
    {
        var strip = new Filmstrip();
        double every = options.Number("every", .1), length = options.Number("seconds", MostSeconds);
        strip.Add(Picture(), word);
        for (double time = every; time <= length + .001; time += every)
        {
            for (int step = 0; step < Math.Round(every * 60); step++) run.Step();
            strip.Add(Picture(), time);
            if (game.IsSettled && !options.Has("seconds")) break;
        }
        while (!game.IsSettled && !options.Has("seconds")) run.Step();
        return strip;
    }

    SKImage Picture()
    {
        var (width, height) = ((int)options.Size.X, (int)options.Size.Y);
        using var whole = SKSurface.Create(new SKImageInfo(width, height));
        run.Get<Drawing>().Paint(whole.Canvas);
        var shown = Shown();
        float scale = (float)options.Number("scale", .5);
        using var part = SKSurface.Create(new SKImageInfo((int)(shown.Width * scale), (int)(shown.Height * scale)));
        using var picture = whole.Snapshot();
        part.Canvas.DrawImage(picture, shown, SKRect.Create(shown.Width * scale, shown.Height * scale), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return part.Snapshot();
    }

    /// <summary>Some cells around one, or everything.</summary>
    SKRect Shown()
    {
        if (!options.Has("around")) return SKRect.Create(options.Size.X, options.Size.Y);
        var camera = game.Grid.Object.Parent!.FindBelow<Camera>()!;
        var middle = game.CellAt(options.Text("around", "")).WorldPosition;
        float reach = (float)options.Number("reach", 2.5);
        Vector2 a = camera.ToPixel(middle + new Vector3(-reach, reach, 0)), b = camera.ToPixel(middle + new Vector3(reach, -reach, 0));
        return new(a.X, a.Y, b.X, b.Y);
    }
}

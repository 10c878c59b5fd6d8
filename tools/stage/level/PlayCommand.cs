using System.Numerics;
using SkiaSharp;
using Wemble.Board;
using Wemble.Level;
using MatchType = Wemble.Board.MatchType;

namespace Wemble.Stage;

/// <summary>
/// Plays a level and saves pictures of it: a strip of pictures for each action in <c>--taps</c>. The actions are:
/// <list type="bullet">
/// <item><c>3,4</c> taps the cell in column 3 and row 4.</item>
/// <item><c>hit@3,4</c> hits the cell as if tiles beside it were cleared, <c>blast@3,4</c> as a special item does.</item>
/// <item><c>trowel@3,4</c>, <c>pipe@3,4</c> and <c>rake@3,4</c> use a tool.</item>
/// <item><c>rocket@3,4</c>, <c>IceCream-2@3,4</c> and <c>Candy-red-1@3,4</c> put an item there.</item>
/// <item><c>bubble@3,4</c> puts a bubble over the item in the cell.</item>
/// <item><c>wait@1</c> waits for a second, <c>shuffle</c> shuffles the board, <c>win</c> reaches all targets.</item>
/// </list>
/// </summary>
sealed class PlayCommand
{
    const double MaxSecondsOfAStrip = 8;
    const int FramesPerSecond = 60;

    readonly LevelGame game;
    readonly Options options;
    readonly Run run;
    readonly List<Filmstrip> strips = [];

    PlayCommand(LevelGame game, Options options)
    {
        this.game = game;
        this.options = options;
        run = game.Run;
    }

    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } level)
            return Program.Fail("Which level? stage play N --taps \"x,y ...\" --out FILE.png");
        using var game = new LevelGame(level, options.Int("seed", 1), draws: true);
        game.Run.Logged += Console.Error.WriteLine;
        game.SetUp(options);
        game.Open();
        new PlayCommand(game, options).Play();
        return 0;
    }

    void Play()
    {
        foreach (string action in options.List("taps"))
        {
            bool needsPictures = Do(action);
            if (needsPictures) strips.Add(Film(action));
        }

        // Without --taps, or if all its actions only prepare the board, the pictures show the board before the first tap.
        if (strips.Count == 0) strips.Add(Film("start"));
        Filmstrip.Save(strips, options.Text("out", $"out/play-{Path.GetFileNameWithoutExtension(options.Words[0])}.png"));
    }

    /// <returns>Whether to take pictures of what follows. False if the action only prepares the board.</returns>
    bool Do(string action)
    {
        if (action == "win")
        {
            Win();
            return true;
        }
        if (action == "shuffle")
        {
            game.Grid.ShuffleManager.Shuffle();
            return true;
        }
        if (action.Split('@') is not [var name, var place])
        {
            game.Grid.UserClickOnCell(game.CellAt(action));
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
            case "hit": cell.Hit(HitType.NeighbourItem, ColourThatClears(cell.CurrentItem)); return true;
            case "blast": cell.Hit(HitType.SpecialItem); return true;
            case "trowel" or "pipe" or "rake": game.StartTool(name, cell); return true;
            case "bubble": cell.AddBubble(); break;
            default: PutItem(name.Split('-'), cell); break;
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

    /// <summary>The colour that tiles beside this item must have to clear it.</summary>
    static MatchType ColourThatClears(CellContent? item)
    {
        var coveredItem = (item as ICover)?.SubItem;
        if (coveredItem != null) return coveredItem.MatchType;
        if (item?.Master is YarnBasket basket) return basket.BallColours.FirstOrDefault();
        return item?.MatchType ?? MatchType.None;
    }

    /// <param name="words">The type of the item, and if needed its colour and its number of layers, such as "Candy", "red", "1".</param>
    void PutItem(string[] words, Cell cell)
    {
        if (!Enum.TryParse(words[0], ignoreCase: true, out RuntimeTileType type))
            throw new FormatException($"'{words[0]}' is no item: there are {string.Join(", ", Enum.GetNames<RuntimeTileType>())}");
        var info = new RuntimeCellInfo(type, MatchType.None) { HasBaseTile = true };
        foreach (string word in words.Skip(1))
        {
            if (int.TryParse(word, out int layers)) info.LayerCount = layers;
            else info.TileColor = Enum.Parse<MatchType>(word, ignoreCase: true);
        }
        cell.CurrentItem?.RemoveForceWithoutTargetCheck();
        game.Grid.LevelBuilder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y).SetCurrentCell(cell);
    }

    /// <summary>Takes pictures until the board has settled, or for as long as <c>--seconds</c> says.</summary>
    Filmstrip Film(string title)
    {
        var strip = new Filmstrip();
        double interval = options.Number("every", .1);
        double length = options.Number("seconds", MaxSecondsOfAStrip);
        bool endsWhenSettled = !options.Has("seconds");
        strip.Add(TakePicture(), title);
        for (double time = interval; time <= length + .001; time += interval)  // the sum of many intervals is a little inexact
        {
            for (int frame = 0; frame < Math.Round(interval * FramesPerSecond); frame++) run.Step();
            strip.Add(TakePicture(), time);
            if (game.IsSettled && endsWhenSettled) break;
        }

        // The board may need longer than the strip to settle. The game then plays on without taking pictures.
        while (!game.IsSettled && endsWhenSettled) run.Step();
        return strip;
    }

    SKImage TakePicture()
    {
        using var screen = SKSurface.Create(new SKImageInfo((int)options.Size.X, (int)options.Size.Y));
        run.Get<Drawing>().Paint(screen.Canvas);
        var area = AreaToShow();
        float scale = (float)options.Number("scale", .5);
        using var cutOut = SKSurface.Create(new SKImageInfo((int)(area.Width * scale), (int)(area.Height * scale)));
        using var picture = screen.Snapshot();
        var target = SKRect.Create(area.Width * scale, area.Height * scale);
        cutOut.Canvas.DrawImage(picture, area, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return cutOut.Snapshot();
    }

    /// <summary>
    /// The part of the screen that the pictures show, in pixels. It is the whole screen, or with <c>--around 3,4 --reach 2.5</c> the cells
    /// around that cell.
    /// </summary>
    SKRect AreaToShow()
    {
        if (!options.Has("around")) return SKRect.Create(options.Size.X, options.Size.Y);
        var camera = game.Grid.Object.Parent!.FindBelow<Camera>()!;
        var middle = game.CellAt(options.Text("around", "")).WorldPosition;
        float reach = (float)options.Number("reach", 2.5);
        var topLeft = camera.ToPixel(middle + new Vector3(-reach, reach, 0));
        var bottomRight = camera.ToPixel(middle + new Vector3(reach, -reach, 0));
        return new(topLeft.X, topLeft.Y, bottomRight.X, bottomRight.Y);
    }
}

using System.Globalization;

namespace Wemble.Stage;

/// <summary>
/// The stage: runs the game to take pictures, to play levels faster than real time, and to measure. Only benchmarks open a window. The
/// commands are in other classes.
/// </summary>
static class Program
{
    static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            if (args.Contains("--help")) return Help(args[0]);  // "--help" alone lists all commands
            return Run(args.FirstOrDefault(), new([.. args.Skip(1)]));
        }
        catch (Exception e) when (ReasonOf(e) is { } reason) { return Fail(reason); }
    }

    /// <returns>
    /// A message if the user can do something about the problem, such as a wrong option or a missing file. Null if the exception comes from
    /// a mistake in the program.
    /// </returns>
    public static string? ReasonOf(Exception e) => e switch
    {
        // If a command opens a folder as a file, .NET only says: Access to the path '...' is denied.
        UnauthorizedAccessException when e.Message.Split('\'') is [_, var path, ..] && Directory.Exists(path) =>
            $"{path} is a folder, not a file.",
        FormatException or IOException or UnauthorizedAccessException or TimeoutException => e.Message,
        _ => null,
    };

    /// <summary>Writes an error message.</summary>
    /// <returns>The exit code for a wrong request.</returns>
    public static int Fail(string message)
    {
        Console.Error.WriteLine(message);
        return 2;
    }

    static int Run(string? command, Options options)
    {
        if (options.Words.Contains("")) throw new FormatException("One of the words is empty.");
        int exitCode = Dispatch(command, options);
        if (exitCode != 0) return exitCode;  // a command that fails may not have read all its options yet
        string? unusedOptionMessage = options.UnusedOptionMessage;
        if (unusedOptionMessage != null) Console.Error.WriteLine($"Warning: {unusedOptionMessage}");
        return 0;
    }

    static int Dispatch(string? command, Options options) => command switch
    {
        "shot" => ShotCommand.Run(options),
        "screens" => ScreensCommand.Run(options),
        "options" => OptionCommand.List(options),
        "option" => OptionCommand.Run(options),
        "option-sweep" => OptionSweep.Run(options),
        "tournament-moves" => LevelEditorTournamentMove.Run(options),
        "import-level" => ImportLevelCommand.Run(options),
        "picture" => PictureCommand.Run(options),
        "compare" => CompareCommand.Run(options),
        "bench" => BenchCommand.Run(options),
        "level" => LevelCommand.Run(options),
        "play" => PlayCommand.Run(options),
        "levels" => LevelsCommand.Run(options),
        "sounds" => SoundsCommand.Run(options),
        "listen" => ListenCommand.Run(options),
        "contact-sheet" => ContactSheetCommand.Run(options),
        "act" => ActCommand.Run(options),
        "journey" => JourneyCommand.Run(options),
        "together" => TogetherCommand.Run(options),
        "host" => HostCommand.Run(options),
        "two-players" => TwoPlayersCommand.Run(options),
        "team-kills" => TeamKillsCommand.Run(options),
        "payments" => PaymentsCommand.Run(options),
        "advert" => AdvertCommand.Run(options),
        "film-kills" => FilmKills.Run(options),
        "gift-kills" => GiftKills.Run(options),
        "reports" => ReportsCommand.Run(options),
        "chat" => TeamChatCommand.Run(options),
        "group" => GroupCommand.Run(options),
        "slips" => SlipsCommand.Run(options),
        "packaging" => PackagingCommand.Run(options),
        "calendar" => CalendarCommand.Run(options),
        "contest-kills" => ContestKills.Run(options),
        "contest-clocks" => ContestClocks.Run(options),
        "hauls" => HaulsCommand.Run(options),
        "story" => StoryCommand.Run(options),
        "film" => FilmCommand.Run(options),
        _ => Fail(AllHelp),
    };

    static int Help(string command)
    {
        string help = HelpOn(command);
        Console.WriteLine(help == "" ? AllHelp : help);
        return 0;
    }

    /// <returns>
    /// The lines of the help text about this command, and the options of all commands. Empty if there is no such command.
    /// </returns>
    internal static string HelpOn(string command)
    {
        var lines = new List<string>();
        bool isAboutCommand = false;
        foreach (string line in AllHelp.Split('\n'))
        {
            // An indented line continues the one before.
            bool isContinuation = line[0] == ' ';
            if (!isContinuation) isAboutCommand = line.StartsWith($"stage {command} ", StringComparison.Ordinal);
            if (isAboutCommand) lines.Add(line);
        }
        return lines.Count == 0 ? "" : string.Join('\n', [.. lines, HelpOnCommonOptions]);
    }

    /// <summary>The last line of each help text: the options that all commands have.</summary>
    internal const string HelpOnCommonOptions =
        "Everywhere: --seed N  --lang fa|en  --size WxH  --data DIR  --days-built-in 3  --now 2027-03-20T09:00";

    static string AllHelp => $"""
        stage shot SCREEN     saves a picture of a scene or dialog     --at SECONDS --out FILE.png --server URL
        stage screens [WORD..]    proofreads every screen in both languages and four shapes of the window    sheets: --out FOLDER
        stage options [WORD]  lists the developers' options
        stage option Value=N Action ..    runs them in order, on the map or in --level N    --out FILE.png --server URL
        stage option-sweep [GROUP..]    tries every action: map and level, new and far on, server up and down    --with "IsForced=True Cat=3" --threads 2
        stage tournament-moves          writes them into the levels' sources    --level N | --range 10-20, with --moves N; or --by-difficulty 0,2,4 [--range 10-20];  --cohort I
        stage import-level FILE         saves a level of the foreign format among them    --number N --cohort I --description TEXT
        stage picture NAME    saves one picture of the content         --out FILE.png
        stage compare A B     tells whether two pictures show the same --out DIFFERENCE.png; of two systems: --systems
        stage bench [ROW..]   measures the budgets on a real window    {string.Join(' ', FrameBench.Rows)} {StepBench.Row} or a scene, --level N --camera SIZE --events;
                              with the reports' sender: --sender; memory over many levels: --levels 20, or films: film --films 30; whether repainting only changes shows the same pixels: --proof
        stage level N|FILE    plays a level                            --taps "x,y x,y" --tool trowel@x,y --bot [simple] --max-taps N --picture FILE.png --runs N; events: --streak WINS --currency PERCENT
        stage play N          films a level as it is played    --taps "3,4 rocket@5,5 blast@2,2 ..." --every .1 --around x,y --reach 2.5 --scale .5 --out FILE.png
        stage levels          the table of all levels: wins of each bot, promises, misses     --from N --to N --only N,N --runs N --out FILE, with the other refills: --bends, or their first boards: --sheet FILE.png
        stage act NAME        what follows; words are tapped           --at "1,2.5,go on,3" --level N --turn N --count N --cosmetic --videos --events --tournament --server URL
                              {string.Join(' ', Acts.Names)}
        stage contest-kills   kills the game amid both contests' wins, uploads and claims, and does the accounts    --kills 500
        stage contest-clocks  five players in both contests, with clocks that are wrong and clocks that cheat: each prize once    --weeks 20 --rounds 16
        stage hauls           what a won level brings to the contests  --from 40 --to 120 --step N
        stage together        two games at the stand-alone server: accounts, a download, one team, a garden that follows its player
        stage host            backs a club's server up and restores it while its players go on    --steps 16 --seeds 20, the published one: --program FILE
        stage two-players     two games in one team, at a server of its own
        stage team-kills      ends games while they join, give, collect --kills 300, or five at once with wrong clocks, at a server that is restored from backups: --clocks 3 --rounds 30
        stage payments        buys at random from every seller at each gateway, while stores stutter, weeks pass and the game is killed, and does the accounts    --seeds 300 --at Myket --story
        stage advert NETWORK  a film through a network's own adapter   --ads JSON: the stand-ins' switches, as in AdNetworks/StandIns.json; also for acts
        stage gift-kills      kills the game amid the greetings that give something: each gift must come once    --kills 100
        stage film-kills      kills the game in and after films, and counts the coins    --kills 100
        stage reports [WORD]  what a game has reported to its server   --data DIR --service NAME
        stage chat            what a residents' team says             --team 1 --days 14 --lang en
        stage group NAME      writes out a group of players of data/AbTest, for the server or to be drawn by the game    --chance 50 --content DIR
        stage slips [FOLDER..]    makes an author's slips in a copy of the content: each must be refused with its place, or played with    --tries 300 --threads 3 --all
        stage packaging       manifest FILE | launcher FILE [KEY=VALUE..] | products FILE.txt
        stage calendar        the server's events                      --weeks 6
        stage journey         plays from the first start through many levels, and does the accounts    --levels 40 --story --reads --curiosity .05 --distraction .5 --videos --events --trail FILE --days 3 --away N --bad-clock --wrong-clock 365 --wrong-day 5 --right-server --moments --data DIR, or --kills 1000 --processes 50
                              with --days: --zone Europe/Berlin, purchases --buys, a code and pages --gifts, a child's clicks --romp 100000, or after the last day: --romp-last 25000, failing requests --trouble .1, each stored value spoilt --nonsense, in all ways --nonsense all
                              one player at several computers and two servers, where each garden that is chosen must be whole: --homes 2 --days 30 --seeds 20
        stage story play ID [ID..] | day N    sits through tasks; a picture a step and a sheet    --out FOLDER --across 4 --every SECONDS --look 1..3 --skip STEP --before ID
        stage story try ID [ID..]             kills the game in each step of a task and skips from each: the town must be the same    only --kills or --skips
        stage story preview 1:1 2:3           the previewer plays these tasks; a picture after each    --speed 10 --complete --out FOLDER
        stage story rename-animation | rename-expression CHARACTER OLD NEW    in the story's sources
        stage story export                    all lines and bubbles as a table    --data FOLDER --lang en
        stage sounds [NAME..] measures every sound and tune: length, loudness, peak, and how far it stands above the music
        stage listen LEVEL | story DAY    records it as it is played, and measures loudness, balance and distortion    --out FILE.wav --bot casual
        stage contact-sheet GROUP    saves its pictures in three sizes    --match WORD --out FOLDER
        stage film PUPPET     filmstrips of its animations             [ANIMATION ...] --skin red --every .1 --scale 1
        {HelpOnCommonOptions}
        """;
}

using System.Text;
using System.Text.Json.Nodes;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Online;

namespace Wemble.Stage;

/// <summary>
/// Two games use the stand-alone server over the network. Each gets an account and downloads the pictures of an event, and the players meet
/// in a team. Then the second game signs in to the account of the first one, and gets its garden: the player's saved progress.
/// </summary>
sealed class TogetherCommand(string folder, ServerProcess server, DateTimeOffset now)
{
    const string AccountName = "Gardener", Password = "pomegranate";

    static readonly TimeSpan timeLimit = TimeSpan.FromMinutes(2);

    /// <summary>The parts of a saved garden that must be the same in both games.</summary>
    static readonly string[] gardenParts = [nameof(MetaItemDataMarshal), nameof(TaskAndDayDataMarshal), nameof(TutorialDataMarshal)];

    readonly List<string> secrets = [Password];

    public static int Run(Options options)
    {
        using var folder = new TempFolder();
        try
        {
            using var server = new ServerProcess(Path.Combine(folder, "server"), options.Now);

            // If the server hangs, this timer ends it, so that the games don't wait for ever.
            using var timeout = TimeProvider.System.CreateTimer(_ => server.Dispose(), null, timeLimit, Timeout.InfiniteTimeSpan);
            new TogetherCommand(folder, server, options.Now).Play();
            return 0;
        }
        catch (Exception e)
        {
            bool isFailedCheck = e is InvalidOperationException;  // its message says all
            Console.Error.WriteLine($"Playing together has failed: {(isFailedCheck ? e.Message : e)}");
            return 1;
        }
    }

    void Play()
    {
        string garden;
        using (Run first = NewRun("first"), second = NewRun("second"))
        {
            // Arash is further in the story, so that the two gardens differ.
            var arash = InGame(first, () => Arrive(first, "Arash", startAtTask: 10006));
            var bita = InGame(second, () => Arrive(second, "Bita"));
            Require("each game has an account of its own", InGame(first, ServerUsername) != InGame(second, ServerUsername));

            Tell(first, arash, "open", "tap tab-create", "tap name", "type Garden Birds", "tap create", "see My team");
            Tell(second, bita, "open", "tap tab-find", "tap search", "type birds", "tap search", "tap Garden Birds", "tap join team");
            Tell(second, bita, "open", "tap tab-team", "see Arash");
            Tell(first, arash, "open", "tap tab-team", "see Bita");
            Console.WriteLine("Seen: they meet in one team.");

            Tell(first, arash, "account", "tap sign in", "tap yes", "tap other way", $"enter {AccountName}", $"enter {Password}",
                $"enter {Password}");

            // The game opens the settings again when it has saved the garden.
            bool isSaved = InGame(first, () => first.PlayUntil(() => MainContainer.PopupManager.Top is SettingPopup2));
            Require("the first has saved its garden", isSaved);
            garden = InGame(first, GardenAsText);
            Require("the two gardens differ at first", garden != InGame(second, GardenAsText));
            Tell(second, bita, "account", "tap sign in", "tap yes", $"enter {AccountName}", $"enter {Password}", "tap keep there");
            Require("the second has signed in", InGame(second, () => second.PlayUntil(() => second.Get<Restart>().IsRequested)));
            RequireSecrecy([.. first.Log, .. second.Log]);
        }
        using var again = NewRun("second");
        using var here = again.Enter();
        Game.Prepare(again);
        again.Step();
        Require("the second starts again in the garden of the first", GardenAsText() == garden);
    }

    /// <summary>Starts a game without a built-in server, so all its requests go over the network.</summary>
    Run NewRun(string installation)
    {
        // The lengths of the two names differ, and so do the seeds.
        var run = new Run(new() { Seed = installation.Length, StartsAt = now, Data = Path.Combine(folder, installation) });
        InGame(run, () => ServerAddresses.Current.Server = server.Address);
        return run;
    }

    TeamPlayer Arrive(Run run, string name, int? startAtTask = null)
    {
        var player = new TeamPlayer(run, name, startAtTask);
        Require($"{name}'s game is connected", run.PlayUntil(() => JwtUtility.IsConnected));

        // The server must also send files. One of them is the billboard, which the game downloads without being asked.
        var downloader = run.Get<DownloadableAssetDownloader>();
        Require($"{name}'s game has downloaded the billboard", run.PlayUntil(() => downloader.IsLabelDownloadedCacheBase("BillBoard")));

        // RequireSecrecy later searches the logs and the server's files for these secrets, and must find none.
        var tokens = JwtPrefs.Credentials.LoadCredentials()!;
        secrets.AddRange(JwtPrefs.SigninInfo.LoadPassword()!, tokens.AccessKey!, tokens.RefreshKey!, run.Get<Device>().Id);
        return player;
    }

    /// <summary>The name under which the server knows the game that is entered.</summary>
    static string ServerUsername() => JwtPrefs.SigninInfo.LoadUsername();

    /// <summary>The progress of the player whose game is entered, as a text that can be compared.</summary>
    static string GardenAsText()
    {
        var payload = JsonNode.Parse(MainContainer.SaveSystemManager.Marshals().BackupGameData().GetAwaiter().GetResult())!;
        payload[nameof(TaskAndDayDataMarshal)]!.AsObject().Remove("UnfinishedTaskId");  // means nothing while no task is unfinished
        var stock = MainContainer.MetaInventory;
        string parts = string.Concat(gardenParts.Select(part => payload[part]!.ToJsonString()));
        return $"{stock.LastLevel} {stock.CurrentCoin} {stock.CurrentStar} {parts}";
    }

    void RequireSecrecy(List<string> log)
    {
        bool isInLog = log.Exists(line => line.Contains(AccountName) || secrets.Exists(line.Contains));
        Require("no log holds a password, a token, a device or the account's name", !isInLog);
        var databaseFiles = Directory.GetFiles(Path.Combine(folder, "server"), "server.db*").Select(ReadBytesAsText).ToList();
        bool hasSecret = databaseFiles.Exists(text => secrets.Exists(text.Contains));
        Require("nor does the server keep one of the secrets in the clear", databaseFiles.Count > 0 && !hasSecret);
    }

    static string ReadBytesAsText(string file)
    {
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), Encoding.Latin1);
        return reader.ReadToEnd();
    }

    /// <summary>Lets the player follow these commands. See <see cref="TeamPlayer"/>.</summary>
    static void Tell(Run run, TeamPlayer player, params string[] commands)
    {
        using var here = run.Enter();
        player.Do(commands);
    }

    /// <summary>Does something in this game.</summary>
    static T InGame<T>(Run run, Func<T> act)
    {
        using var here = run.Enter();
        return act();
    }

    static void Require(string what, bool isSo)
    {
        if (!isSo) throw new InvalidOperationException($"It is not so that {what}.");
        Console.WriteLine($"Seen: {what}.");
    }
}

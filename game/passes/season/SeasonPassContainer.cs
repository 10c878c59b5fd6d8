namespace Wemble.Passes;

/// <summary>The season's pass in this run: which season it is, and where the player stands in it.</summary>
public sealed class SeasonPassContainer(Run run) : Pass("pass-medal")
{
    SeasonPassConfig? config;
    IReadOnlyList<SeasonPassTableItem>? otherTable;
    (string? Sent, string? Joined) chosenFrom;

    public SeasonPassConfig SeasonPassConfig => config ?? ChooseConfig();
    public SaesonPassSpriteContainer Look { get => field ??= SeasonPassConfig.GetSeasonPassContainer(); private set; }

    /// <summary>The values of the present season, and of the last.</summary>
    public StoredPeriod Period { get; } = new("season_pass", run.Get<Prefs>(), () => [.. SeasonPassPref.KeysOfSeason(), .. SeasonPassMainTutorialPref.Pages]);

    /// <summary>The player has joined: the season is his until it ends.</summary>
    public void Joined(DateTimeOffset start, DateTimeOffset finish)
    {
        SeasonPassPref.JoinedConfig = Entry.Json;
        Period.Begin(start, finish);
    }

    /// <summary>Its screen has travelled along the track once in this run.</summary>
    public bool IsScrolledOnetime { get; set; }

    public override bool IsPremiumPurchased { get => SeasonPassPref.IsVIP; set => SeasonPassPref.IsVIP = value; }
    public override int CollectedPoint { get => SeasonPassPref.CollectedPoint; set => SeasonPassPref.CollectedPoint = value; }
    public override IReadOnlyList<SeasonPassTableItem> MedalsTable { get => otherTable ?? SeasonPassConfig.seasonPassMedalsTable; set => otherTable = value; }

    public override bool IsTutorialDone
    {
        get => SeasonPassPref.GetShownCoreUiTutorial();
        set
        {
            if (value) SeasonPassPref.SetShownCoreUiTutorial();
        }
    }

    public PassPlace Place
    {
        get => new(SeasonPassPref.CurrentStep, SeasonPassPref.CurrentPoint, CollectedPoint, SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward);
        set => (SeasonPassPref.CurrentStep, SeasonPassPref.CurrentPoint, CollectedPoint, SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward) = value;
    }

    public TimeSpan TimeLeft => SeasonPassPref.FinishTime - run.Clock.Utc ?? TimeSpan.Zero;

    public override bool IsOver => SeasonPassPref.FinishTime <= run.Clock.Utc;

    static RemoteEntry Entry => ABTestRepository.AbTestableConfig(SeasonPassConfig.Key);

    /// <summary>
    /// The server's season if it can be played, else the game's own. Read anew only when the server has said something new. When it has
    /// changed to the next one, a player's own goes on as it is until it is settled.
    /// </summary>
    public SeasonPassConfig ChooseConfig()
    {
        var texts = (Entry.Json, SeasonPassPref.JoinedConfig);
        if (config != null && texts == chosenFrom) return config;
        chosenFrom = texts;
        config = Entry.Read<SeasonPassConfig>();
        if (texts.JoinedConfig is { } text && RemoteEntry.Parse<SeasonPassConfig>(text) is { } joined && joined.SeasonPassId != config?.SeasonPassId) config = joined;
        if (config?.FindFault() is { } fault)
        {
            run.Note($"The server's season '{config.SeasonPassId}' is not taken: {fault}.");
            config = null;
        }
        config ??= SeasonPassConfig.Local;
        config.Init();
        SeasonPassPref.Longest = TimeSpan.FromDays(config.DurationInDays) + TimeSpan.FromHours(1);  // summer time may end meanwhile
        Look = config.GetSeasonPassContainer();
        return config;
    }
}

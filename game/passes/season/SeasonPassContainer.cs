namespace Wemble.Passes;

/// <summary>The season pass: which season it is, and where the player stands in it.</summary>
public sealed class SeasonPassContainer(Run run) : Pass("pass-medal")
{
    SeasonPassConfig? config;

    /// <summary>A table of medals that replaces the season's own one. Null if none was set.</summary>
    IReadOnlyList<SeasonPassTableItem>? medalsTableOverride;

    /// <summary>The texts from which <see cref="config"/> was made. It is only made again when they change.</summary>
    (string? Server, string? Keepsakes) configSource;

    public SeasonPassConfig SeasonPassConfig => config ?? UpdateConfig();

    /// <summary>The pictures of the season.</summary>
    public SaesonPassSpriteContainer Look
    {
        get
        {
            // Reading SeasonPassConfig chooses the season and its pictures, if that hasn't happened yet.
            _ = SeasonPassConfig;
            return field!;
        }
        private set;
    }

    /// <summary>Keeps the stored values of the current season apart from those of earlier ones.</summary>
    public StoredPeriod Period { get; } =
        new("season_pass", run.Get<Prefs>(),
            () => [.. SeasonPassPref.KeysOfSeason(), .. SeasonPassMainTutorialPref.Pages], hasFixedDates: false);

    internal PassTickets Tickets { get; } = new("season_pass_tickets", "season_pass_tickets_ahead");

    /// <summary>
    /// Whether the pass's screen has scrolled to the player's step since the game was started. It scrolls slowly only the first time.
    /// </summary>
    public bool IsScrolledOnetime { get; set; }

    public override bool IsPremiumPurchased { get => SeasonPassPref.IsVIP; set => SeasonPassPref.IsVIP = value; }
    public override int CollectedPoint { get => SeasonPassPref.CollectedPoint; set => SeasonPassPref.CollectedPoint = value; }

    public override IReadOnlyList<SeasonPassTableItem> MedalsTable
    {
        get => medalsTableOverride ?? SeasonPassConfig.seasonPassMedalsTable;
        set => medalsTableOverride = value;
    }

    public override bool IsTutorialDone
    {
        get => SeasonPassPref.GetShownCoreUiTutorial();
        set
        {
            if (value) SeasonPassPref.SetShownCoreUiTutorial();
        }
    }

    /// <summary>Setting it saves it.</summary>
    public PassPlace PlaceOnTrack
    {
        get => new(SeasonPassPref.CurrentStep, SeasonPassPref.CurrentPoint, CollectedPoint,
            SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward);
        set
        {
            SeasonPassPref.CurrentStep = value.Step;
            SeasonPassPref.CurrentPoint = value.MedalsInBar;
            CollectedPoint = value.NewMedals;
            SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward = value.WaitingPrizes;
        }
    }

    public override bool IsOver => SeasonPassPref.FinishTime <= run.Clock.Utc;
    public TimeSpan TimeLeft => SeasonPassPref.FinishTime - run.Clock.Utc ?? TimeSpan.Zero;

    /// <summary>The pictures of the guests that the golden track brings into the garden.</summary>
    public IEnumerable<string> GuestPictures => SeasonPassConfig.OrdinarySteps
        .Select(step => step.VIPReward)
        .Where(reward => reward.HasTaskItem)
        .Select(reward => Look.TasksSprites[reward.IconIndex]);

    /// <summary>
    /// Chooses the server's season if it can be played, else the game's own. Then puts in the player's keepsakes: the portraits and garden
    /// guests that were chosen when the season began. Does nothing if neither the server's season nor the keepsakes have changed since the
    /// last call.
    /// </summary>
    public SeasonPassConfig UpdateConfig()
    {
        var serverConfig = ABTestRepository.AbTestableConfig(SeasonPassConfig.Key);
        var source = (Server: serverConfig.Json, Keepsakes: Stored.Text(SeasonPassPref.KeepsakesKey));
        if (config != null && source == configSource) return config;

        configSource = source;
        config = serverConfig.ReadReplacement<SeasonPassConfig>();
        if (config?.FindFault() is { } fault)
        {
            run.Note($"The server's season '{config.SeasonPassId}' is not taken: {fault}.");
            config = null;
        }
        config ??= SeasonPassConfig.Local;
        config.Init();
        LimitFinishTime(config.DurationInDays);
        Look = config.GetSeasonPassContainer();  // loads the season's pictures, not a SeasonPassContainer
        if (SeasonKeepsakes.OfCurrentSeason is { } keepsakes) (config, Look) = keepsakes.ApplyTo(config, Look);
        return config;
    }

    /// <summary>
    /// Sets how far in the future the season's finish time can be. A later finish time was stored while the clock was wrong, so
    /// <see cref="SeasonPassPref"/> corrects it.
    /// </summary>
    void LimitFinishTime(int configuredDays)
    {
        // The season that the player has joined may be longer than the configured one.
        double longestDays = Math.Max(configuredDays, Period.Length.TotalDays);
        var summerTimeHour = TimeSpan.FromHours(1);  // a season gets an hour longer if summer time ends in it
        SeasonPassPref.MaxSeasonLength = TimeSpan.FromDays(longestDays) + summerTimeHour;
    }
}

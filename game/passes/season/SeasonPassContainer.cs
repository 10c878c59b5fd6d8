namespace Wemble.Passes;

/// <summary>The season's pass in this run: which season it is, and where the player stands in it.</summary>
public sealed class SeasonPassContainer(Run run) : Pass("pass-medal")
{
    SeasonPassConfig? config;
    IReadOnlyList<SeasonPassTableItem>? otherTable;
    (string? Server, string? Promised) chosenFrom;

    public SeasonPassConfig SeasonPassConfig => config ?? ChooseConfig();

    /// <summary>It is chosen together with the season, which whoever asks first after a start sets off.</summary>
    public SaesonPassSpriteContainer Look
    {
        get
        {
            _ = SeasonPassConfig;
            return field!;
        }
        private set;
    }

    /// <summary>The values of the present season, and of the last.</summary>
    public StoredPeriod Period { get; } = new("season_pass", run.Get<Prefs>(), () => [.. SeasonPassPref.KeysOfSeason(), .. SeasonPassMainTutorialPref.Pages], hasDates: false);

    internal PassTickets Tickets { get; } = new("season_pass_tickets", "season_pass_tickets_ahead");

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

    /// <summary>Pictures of the guests that the golden track brings to the garden.</summary>
    public IEnumerable<string> Guests =>
        SeasonPassConfig.OrdinarySteps.Select(step => step.VIPReward).Where(reward => reward.HasTaskItem).Select(reward => Look.TasksSprites[reward.IconIndex]);

    public override bool IsOver => SeasonPassPref.FinishTime <= run.Clock.Utc;

    /// <summary>The server's season if it can be played, else the game's own. Read anew only when the server has said something new, or another season begins.</summary>
    public SeasonPassConfig ChooseConfig()
    {
        var entry = ABTestRepository.AbTestableConfig(SeasonPassConfig.Key);
        var now = (entry.Json, Stored.Text(SeasonPassPref.KeepsakesKey));
        if (config != null && now == chosenFrom) return config;
        chosenFrom = now;
        config = entry.Read<SeasonPassConfig>();
        if (config?.FindFault() is { } fault)
        {
            run.Note($"The server's season '{config.SeasonPassId}' is not taken: {fault}.");
            config = null;
        }
        config ??= SeasonPassConfig.Local;
        config.Init();
        // One that was joined keeps its length when the server sends a shorter one. Summer time may end meanwhile.
        SeasonPassPref.MaxLength = TimeSpan.FromDays(Math.Max(config.DurationInDays, Period.Length.TotalDays)) + TimeSpan.FromHours(1);
        Look = config.GetSeasonPassContainer();
        if (SeasonKeepsakes.Promised is { } promised) (config, Look) = promised.PutInto(config, Look);
        return config;
    }
}

using Wemble.AdsAnalytics;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Starts a level: fills the board, tells the features, and removes the loading screen. Taps count only after that.</summary>
public sealed class LevelStart(LevelManager level) : Component
{
    // The board grows to its full size while the loading screen disappears.
    const float BoardScaleAtStart = .86f;
    const double GrowSeconds = .55;

    /// <summary>Removes the loading screen that covers the change from the map to the level. The map's code sets it.</summary>
    public Func<IEnumerator<Wait>> RemoveLoadingScreen { get; set; } = () => Enumerable.Empty<Wait>().GetEnumerator();

    /// <summary>Raised when the board, its targets and its moves are set up. No tile has fallen yet.</summary>
    public event Action BoardBuilt = () => { };

    /// <summary>Raised when the player sees the board and can tap it.</summary>
    public event Action BoardShown = () => { };

    /// <summary>
    /// The board is filled here and not in Created, because by now all other parts of the scene listen to the level's events.
    /// </summary>
    protected override void Started()
    {
        PlindoMusic.PlayMusicCore(targetVolume: 1, fromStart: true, TuneChoice.ForLevel(level.CurrentLevelData));
        Begin(ShowBoardAfterDelay());
        AnnounceLevel();
        AdHandler.RequestToCache(VideoAdType.DoubleCoin);
        Run.Get<WinInterstitialAdController>().RequestToCache();
        CreateLevel();
    }

    protected override void Destroyed() => PlindoMusic.StopMusicCore();

    /// <summary>Tells the reports and the features of the game which level begins.</summary>
    void AnnounceLevel()
    {
        // From now on, reports about coins and items name this level.
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMidLevel;
        AnalyticsSourceSinkPref.ItemPart1 = level.PlaceName;

        MainContainer.LastLevelStateModel.ClearLastLevelState();
        var state = MainContainer.CurrentLevelStateModel;
        state.IsTournamentMode = level.IsTournamentMode();
        state.LevelNumber = level.CurrentLevelNumber();
        state.LevelUiDifficulty = level.CurrentLevelData.BoardDifficulty;
        state.TellStart();
    }

    void CreateLevel()
    {
        using var creating = level.LoadingState.Hold(this);
        var data = level.CurrentLevelData;
        level.Targets.SetTargets(data.LevelTargets);
        level.MoveCount = data.GetLevelMove(level);
        bool changesMoves = level.IsTournamentMode() && data.TournamentMoveChangeValue != 0;
        if (changesMoves) level.MoveCount += data.TournamentMoveChangeValue;
        level.Grid.ConfigGrid(data);
        ChosenBoosters.Place(level);
        level.AttemptSockets.FreeBoosters.CallAll();  // events such as the hot streak put their free boosters on the board
        level.Grid.SetCurrentState(Board.GridState.Init);
        BoardBuilt();
        level.AttemptSockets.Begun.CallAll();  // tells passes and tournaments that the attempt has begun
        level.Grid.StartRunning();
    }

    IEnumerator<Wait> ShowBoardAfterDelay()
    {
        using (level.LoadingState.Hold(this))
        {
            var board = level.Grid.Object;
            board.Scale = new(BoardScaleAtStart);
            yield return Wait.Seconds(1);  // the loading screen stays for one more second
            board.ScaleTo(1, GrowSeconds).With(Ease.OutBack);
            yield return Wait.For(UncoverBoard());
            yield return Wait.Seconds(.6);  // until the board has its full size
        }
        BoardShown();
    }

    IEnumerator<Wait> UncoverBoard()
    {
        using var loading = level.LoadingState.Hold(this);
        yield return Wait.For(RemoveLoadingScreen());
    }
}

using Wemble.AdsAnalytics;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Brings a level to life: tells the others, builds the board, and hands over from the map before taps count.</summary>
public sealed class LevelStart(LevelManager level) : Component
{
    // The board swells into its place while the curtain goes up.
    const float SmallBoard = .86f;
    const double EnterSeconds = .55, ExitSeconds = .3;

    /// <summary>Set by whoever covers the screen between map and level.</summary>
    public Func<IEnumerator<Wait>> RemoveLoadingScreen { get; set; } = () => Enumerable.Empty<Wait>().GetEnumerator();

    /// <summary>Board, targets and moves stand; nothing has fallen in yet.</summary>
    public event Action BoardBuilt = () => { };

    /// <summary>The hand-over has ended: the board is seen and takes taps.</summary>
    public event Action BoardShown = () => { };

    /// <summary>After everything of the scene was created, so that all who listen hear the first values.</summary>
    protected override void Started()
    {
        PlindoMusic.PlayMusicCore(1, fromStart: true, TuneChoice.ForLevel(level.CurrentLevelData));
        Begin(HandOver());
        TellOthers();
        AdHandler.RequestToCache(VideoAdType.DoubleCoin);
        Run.Get<WinInterstitialAdController>().RequestToCache();
        CreateLevel();
    }

    protected override void Destroyed() => PlindoMusic.StopMusicCore();

    /// <summary>After the show of a win the board makes room for the reward.</summary>
    public void TakeBoardAway() => level.Grid.Object.ScaleTo(0, ExitSeconds).With(Ease.InBack);

    void TellOthers()
    {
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
        if (level.IsTournamentMode() && data.TournamentMoveChangeValue != 0) level.MoveCount += data.TournamentMoveChangeValue;
        level.Grid.ConfigGrid(data);
        ChosenBoosters.Place(level);
        level.Stakes.Boosters.Tell();
        level.Grid.SetCurrentState(Board.GridState.Init);
        BoardBuilt();
        level.Stakes.Begun.Tell();
        level.Grid.StartRunning();
    }

    /// <summary>The curtain of the map goes up meanwhile.</summary>
    IEnumerator<Wait> HandOver()
    {
        using (level.LoadingState.Hold(this))
        {
            var board = level.Grid.Object;
            board.Scale = new(SmallBoard);
            yield return Wait.Seconds(1);
            board.ScaleTo(1, EnterSeconds).With(Ease.OutBack);
            using (level.LoadingState.Hold(this)) yield return Wait.For(RemoveLoadingScreen());
            yield return Wait.Seconds(.6);
        }
        BoardShown();
    }
}

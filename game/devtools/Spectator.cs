using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.DevTools;

/// <summary>Sits through a scene as a player would: reads, clicks on, chooses a look, gives a name, does as a lesson says.</summary>
public sealed class Spectator(Run run)
{
    const double LettersASecond = 17, LeastReading = 1.2, Thinking = 1.2;

    readonly Hand hand = new(run);
    object? lookingAt;
    double since;
    bool hasChosen;

    /// <summary>False: they click as soon as the game lets them.</summary>
    public bool Reads { get; init; } = true;

    /// <summary>Which of the picker's looks they take, from 0.</summary>
    public int Look { get; set; }
    public string Name { get; init; } = "Sara";

    /// <summary>Just before each of their answers.</summary>
    public event Action Answering = () => { };

    /// <summary>Once a frame.</summary>
    public void Attend()
    {
        var panel = MetaContainer.Scenery!.Dialogue;
        object? asking = (object?)Spotlight.Shown ?? (object?)MainContainer.PopupManager.Top ?? (panel.IsShown ? MetaContainer.ScenarioPlayer!.CurrentStep : null);
        if (asking != lookingAt) (lookingAt, since, hasChosen) = (asking, run.Clock.Time, false);
        double wanted = !Reads ? .4 : asking is Step line ? ReadingTime(line) : Thinking;
        if (asking == null || run.Clock.Time - since < wanted || asking is Step && !panel.WaitsForPlayer) return;
        since = run.Clock.Time;
        if (asking is SelectionPopup picker && !hasChosen)
        {
            hasChosen = true;
            hand.TryTap($"look {Look + 1}");
            return;
        }
        Answering();
        Answer(asking);
    }

    static double ReadingTime(Step line) =>
        LeastReading + Math.Max(StoryWords.Of(line.DialogLeftText).Length, StoryWords.Of(line.DialogRightText).Length) / LettersASecond;

    void Answer(object asking)
    {
        if (asking is Spotlight lesson) hand.TapAt(lesson.PlaceToClick);
        if (asking is TournamentUsernamePopup && hand.TryTap("field")) hand.TypeAnew(Name);
        if (asking is SelectionPopup or TournamentUsernamePopup) hand.TryTap("confirm");
        else if (asking is Step or CatProfilePopup or ProfilePopup) hand.TryTap("go on");
    }
}

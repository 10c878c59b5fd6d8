using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.DevTools;

/// <summary>
/// Plays the player's part while a story scene runs: reads the lines and clicks on, chooses a look, enters a name, and taps where a lesson
/// points. Whatever waits for the player is called a question here, also a line of the story.
/// </summary>
public sealed class Spectator(Run run)
{
    const double LettersPerSecond = 17, MinReadingSeconds = 1.2, ThinkingSeconds = 1.2, SecondsWithoutReading = .4;

    readonly Hand hand = new(run);
    object? currentQuestion;
    double waitingSince;
    bool hasChosenLook;

    /// <summary>Whether the spectator takes the time that a player needs to read. Otherwise it clicks almost at once.</summary>
    public bool TakesTimeToRead { get; init; } = true;

    /// <summary>Which look to choose where the player can choose one, from 0.</summary>
    public int LookIndex { get; set; }

    /// <summary>The name to enter where the game asks for one.</summary>
    public string Name { get; init; } = "Sara";

    /// <summary>Raised just before each answer. A look counts as an answer when it is confirmed.</summary>
    public event Action BeforeAnswer = () => { };

    /// <summary>Called once a frame. Answers when the game waits for the player, and enough time to read has passed.</summary>
    public void AnswerIfReady()
    {
        var dialogue = MetaContainer.Scenery!.Dialogue;
        object? question = FindQuestion(dialogue);
        if (question != currentQuestion)
        {
            currentQuestion = question;
            waitingSince = run.Clock.Time;
            hasChosenLook = false;
        }
        if (question == null) return;
        if (run.Clock.Time - waitingSince < SecondsBeforeAnswer(question)) return;
        if (question is Step && !dialogue.WaitsForPlayer) return;  // this line of the story doesn't accept a click yet

        waitingSince = run.Clock.Time;  // the question may need another tap, which comes after the same time
        if (question is SelectionPopup && !hasChosenLook)
        {
            // Only choose here. The next call that gets this far confirms the choice.
            hasChosenLook = true;
            hand.TryTap($"look {LookIndex + 1}");
            return;
        }
        BeforeAnswer();
        Answer(question);
    }

    /// <returns>The lesson, dialog or line of the story that waits for the player, if any.</returns>
    static object? FindQuestion(DialogController dialogue)
    {
        if (Spotlight.Shown != null) return Spotlight.Shown;
        if (MainContainer.PopupManager.Top != null) return MainContainer.PopupManager.Top;
        return dialogue.IsShown ? MetaContainer.ScenarioPlayer!.CurrentStep : null;
    }

    double SecondsBeforeAnswer(object question)
    {
        if (!TakesTimeToRead) return SecondsWithoutReading;
        return question is Step line ? ReadingSeconds(line) : ThinkingSeconds;
    }

    static double ReadingSeconds(Step line)
    {
        int letterCount = Math.Max(StoryWords.Of(line.DialogLeftText).Length, StoryWords.Of(line.DialogRightText).Length);
        return MinReadingSeconds + letterCount / LettersPerSecond;
    }

    void Answer(object question)
    {
        if (question is Spotlight lesson) hand.TapAt(lesson.PlaceToClick);
        if (question is TournamentUsernamePopup && hand.TryTap("field")) hand.TypeAnew(Name);
        if (question is SelectionPopup or TournamentUsernamePopup) hand.TryTap("confirm");
        else if (question is Step or CatProfilePopup or ProfilePopup) hand.TryTap("go on");
    }
}

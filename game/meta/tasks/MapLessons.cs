using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The lessons in which the character Toranj explains one part of the screen. Only one is shown at a time. It ends with the tap that it
/// asks for, or when the explained part disappears. <see cref="MetaTutorialController"/> stores which lessons were seen. In names,
/// "Tutorial" means a lesson, and "TaskManager" the task list.
/// </summary>
public sealed class MapLessons
{
    // Lessons that end with a tap anywhere stay at least this long. Otherwise a double tap would close them unread.
    const double MinReadSeconds = .6;

    Slot<Spotlight> shown;

    /// <summary>The shown lesson, if it points at something on the map, and not in a dialog.</summary>
    Slot<Spotlight> shownOnMap;

    public bool IsTutorialShown => shown.Value != null;

    /// <summary>Whether the lesson about the task button isn't finished yet. A dialog may hide it for now.</summary>
    public bool IsShowTaskManagerIconTutorial { get; internal set; }

    /// <summary>Whether the player was led to the task list, but hasn't paid for a task since then.</summary>
    internal static bool IsDoItLessonDue => MetaTutorialController.ShowTaskManagerIcon && !MetaTutorialController.ShowDoTaskInThisTurn;

    /// <summary>Called when the player pays for a task. After that, they need no lesson about paying.</summary>
    internal static void EndDoItLesson()
    {
        if (IsDoItLessonDue) MetaTutorialController.ShowDoTaskInThisTurn = true;
    }

    /// <summary>First lesson: asks the player to tap the card of a new task, which opens the task list.</summary>
    public void ShowAddedNewTutorial(Component card, Action tapped) =>
        AskForTapOnMap(card, LocalizationTerms.Meta.Tutorial.NewTask, tapped);

    /// <summary>Second lesson: explains a task in the open task list, and the stars that it costs.</summary>
    public void ShowTaskManager(Component task, Func<Component?> stars, Action finished)
    {
        var lesson = Show(task, LocalizationTerms.Meta.Tutorial.TaskPanel);
        lesson.Light(stars).SetClickMode(SpotlightClick.ClosesAnywhere, finished);
        lesson.IgnoreClicksSeconds = MinReadSeconds;
    }

    /// <summary>
    /// Third lesson: asks the player to tap the button of a task. There are no stars yet, so this leads to the first level.
    /// </summary>
    public void ShowGetStart(Component button, Action tapped) => AskForTap(button, LocalizationTerms.Meta.Tutorial.DoTakFirst, tapped);

    /// <summary>After the first level: asks the player to tap the task button of the map.</summary>
    public void ShowTaskManagerIconUi(Component button, Action tapped) =>
        AskForTapOnMap(button, LocalizationTerms.Meta.Tutorial.TaskManagerIcon, tapped);

    /// <summary>
    /// After the first level, in the task list: asks the player to tap the button of a task, for which they now have enough stars.
    /// </summary>
    public void ShowDoIt(Component button, Action tapped) => AskForTap(button, LocalizationTerms.Meta.Tutorial.SeeFirstTask, tapped);

    public void ShowSunflowerTutorial(Component section, Action? finished = null) =>
        Explain(section, LocalizationTerms.Meta.Tutorial.Sunflower, finished);

    public void ShowHotStreak(Component section, Action? finished = null) =>
        Explain(section, LocalizationTerms.Meta.Tutorial.HotStreak, finished);

    /// <summary>Asks the player to tap the map's button for decorating.</summary>
    public void ShowEventMapItem(Component button, Action tapped) =>
        AskForTapOnMap(button, LocalizationTerms.Tasks.Lesson.Decorate, tapped);

    public void ClearTutorial() => shown.Value?.Close();

    /// <summary>Closes the lesson if it points at something on the map. A lesson in a dialog stays.</summary>
    public void ClearLessonOfMap() => shownOnMap.Value?.Close();

    /// <summary>Called when the task list opens. Players who have found it need no lesson about the task button any more.</summary>
    internal void OnTaskListOpened()
    {
        if (IsShowTaskManagerIconTutorial) MetaTutorialController.ShowTaskManagerIcon = true;
        IsShowTaskManagerIconTutorial = false;
        ClearTutorial();
    }

    /// <summary>Explains a part of the screen. The lesson ends with a tap anywhere.</summary>
    void Explain(Component part, string text, Action? finished)
    {
        var lesson = Show(part, text);
        lesson.SetClickMode(SpotlightClick.ClosesAnywhere, finished);
        lesson.IgnoreClicksSeconds = MinReadSeconds;
    }

    /// <summary>Asks the player to tap a part of the screen. The lesson ends with that tap.</summary>
    Spotlight AskForTap(Component part, string text, Action tapped) =>
        Show(part, text).SetClickMode(SpotlightClick.ClosesOnTarget, tapped);

    /// <summary>Asks the player to tap something on the map. <see cref="ClearLessonOfMap"/> closes only such a lesson.</summary>
    void AskForTapOnMap(Component part, string text, Action tapped) => shownOnMap.Value = AskForTap(part, text, tapped);

    Spotlight Show(Component part, string text)
    {
        ClearTutorial();
        var lesson = Spotlight.Show(owner: part).Light(part);
        lesson.Content = () => Row(gap: 26, Figure("toranj", height: 200, "talk"), Speech(text).Sized(40).To(Side.Start).Wide(540));
        shown.Value = lesson;
        return lesson;
    }
}

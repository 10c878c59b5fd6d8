using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The lessons in which Toranj shows one thing on the screen, one at a time. Each ends with the click that it asks for, or with the
/// thing it points at. Who shows one marks it as seen in <see cref="MetaTutorialController"/>.
/// </summary>
public sealed class MapLessons
{
    // A page that any click turns must not be lost to the second half of a double click.
    const double ReadSeconds = .6;

    Slot<Spotlight> shown;
    bool isOfTheMap;

    public bool IsTutorialShown => shown.Value != null;

    /// <summary>The task button's lesson is under way, though a dialog may hide it.</summary>
    public bool IsShowTaskManagerIconTutorial { get; internal set; }

    /// <summary>The player was led to the list and has not paid for a task since.</summary>
    internal static bool IsDoItLessonDue => MetaTutorialController.ShowTaskManagerIcon && !MetaTutorialController.ShowDoTaskInThisTurn;

    public void ShowAddedNewTutorial(Component card, Action tapped) => PointOnMap(card, LocalizationTerms.Meta.Tutorial.NewTask, tapped);

    public void ShowTaskManager(Component task, Func<Component?> stars, Action finished) =>
        Say(task, LocalizationTerms.Meta.Tutorial.TaskPanel).Light(stars).Until(SpotlightClick.ClosesAnywhere, finished).IgnoreClicksSeconds = ReadSeconds;

    public void ShowGetStart(Component button, Action tapped) => Point(button, LocalizationTerms.Meta.Tutorial.DoTakFirst, tapped);

    public void ShowTaskManagerIconUi(Component button, bool hasSavedStars, Action tapped) =>
        PointOnMap(button, hasSavedStars ? LocalizationTerms.Tasks.Lesson.SavedStars : LocalizationTerms.Meta.Tutorial.TaskManagerIcon, tapped);

    public void ShowDoIt(Component button, Action tapped) => Point(button, LocalizationTerms.Meta.Tutorial.SeeFirstTask, tapped);

    public void ShowSunflowerTutorial(Component section, Action? finished = null) =>
        Explain(section, LocalizationTerms.Meta.Tutorial.Sunflower, finished);

    public void ShowHotStreak(Component section, Action? finished = null) => Explain(section, LocalizationTerms.Meta.Tutorial.HotStreak, finished);

    public void ShowEventMapItem(Component button, Action tapped) => PointOnMap(button, LocalizationTerms.Tasks.Lesson.Decorate, tapped);

    public void ClearTutorial() => shown.Value?.Close();

    /// <summary>Those in dialogs stay.</summary>
    public void ClearLessonOfMap()
    {
        if (isOfTheMap) ClearTutorial();
    }

    /// <summary>However the player got to the list, they needn't be led there any more.</summary>
    internal void ListOpened()
    {
        if (IsShowTaskManagerIconTutorial) MetaTutorialController.ShowTaskManagerIcon = true;
        IsShowTaskManagerIconTutorial = false;
        ClearTutorial();
    }

    void Explain(Component part, string words, Action? finished) => Say(part, words).Until(SpotlightClick.ClosesAnywhere, finished).IgnoreClicksSeconds = ReadSeconds;

    void Point(Component part, string words, Action tapped) => Say(part, words).Until(SpotlightClick.ClosesOnTarget, tapped);

    void PointOnMap(Component part, string words, Action tapped)
    {
        Point(part, words, tapped);
        isOfTheMap = true;
    }

    Spotlight Say(Component about, string words)
    {
        ClearTutorial();
        isOfTheMap = false;
        var lesson = Spotlight.Show(about).Light(about);
        lesson.Content = () => Row(26, Figure("toranj", 200, "talk"), Speech(words).Sized(40).To(Side.Start).Wide(540));
        return shown.Value = lesson;
    }
}

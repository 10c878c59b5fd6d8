namespace Wemble.Meta;

/// <summary>Shows a card on the map for each new task, and leads a new player to the task list with a lesson.</summary>
public sealed class TaskNews(MetaHudPanel hud) : Component
{
    const int LevelAfterFirstStar = 2;
    const double SecondsBeforeFirstCard = 1, CardSeconds = 1.5, SecondsBetweenCards = .5;

    readonly MetaDataRepository store = Run.Current.Get<MetaDataRepository>();
    readonly MapLessons lessons = Run.Current.Get<MapLessons>();
    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    /// <summary>The tasks whose cards weren't shown yet.</summary>
    readonly Queue<TaskModel> waitingTasks = new();
    Routine? cardRoutine, lessonRoutine;

    /// <summary>The number of the level that the player plays next.</summary>
    static int CurrentLevel => MainContainer.MetaInventory.LastLevel;

    /// <summary>
    /// Whether the player hasn't won a level yet. Lessons then lead them from the card of a new task through the task list into the first
    /// level, and they are repeated with each visit to the map.
    /// </summary>
    public static bool IsBeforeFirstWin => CurrentLevel == 1 && !MetaTutorialController.IsTutorialPart1Finished;

    /// <summary>Whether no scene plays and nothing covers the map. Greetings may still be waiting.</summary>
    bool IsPlayerOnMap => !state.IsMetaCurrentlyBusyWithStartUpTasks()
        && !MainContainer.PopupManager.IsAnyDialogActive()
        && !IsMapComingIntoView
        && hud.IsShown;

    /// <summary>Whether the loading screen or the splash screen still fades out over the map. A lesson would show through it.</summary>
    static bool IsMapComingIntoView => MainContainer.LoadingCanvas.IsActive || Run.Current.Scenes.IsOpen("Splash");

    /// <summary>Whether a dialog covers the cards. The task list doesn't count, because it shows the new tasks itself.</summary>
    static bool IsDialogOverCards => MainContainer.PopupManager.Top is not (null or TaskListPopup);

    /// <summary>
    /// Tells the player about new tasks: with a lesson if one is due, otherwise with a card for each task. Called when no scene plays any
    /// more.
    /// </summary>
    /// <param name="newTasks">May be empty.</param>
    public void Announce(IReadOnlyList<TaskModel> newTasks)
    {
        if (lessonRoutine is { IsOver: false }) return;
        if (IsTaskButtonLessonDue) BeginLesson(ShowTaskManagerIconTutorial());
        else if (IsBeforeFirstWin) AnnounceOpenTasks();
        else ShowNewAddedTaskAnimation(newTasks);
    }

    /// <summary>
    /// Until the first win, each visit to the map begins with a lesson about the card of one task, so that the player finds the way to a
    /// level. If the lesson is stored as seen, all open tasks get a card instead.
    /// </summary>
    void AnnounceOpenTasks()
    {
        var openTasks = store.CurrentTasks;
        bool needsLesson = !MetaTutorialController.NewTaskIsShowen;
        if (needsLesson && openTasks.Count > 0) BeginLesson(ShowCardWithLesson(openTasks[^1]));
        else ShowNewAddedTaskAnimation(openTasks);
    }

    void BeginLesson(IEnumerator<Wait> steps)
    {
        lessonRoutine = Begin(steps);
        Begin(HoldGreetings(lessonRoutine));
    }

    /// <summary>
    /// Lets the greetings wait until the lesson is over. They also wait for the task list and the scene to which the lesson leads.
    /// </summary>
    IEnumerator<Wait> HoldGreetings(Routine lesson)
    {
        using var greetingsLock = state.PopupWrapperLockers.Hold(this);
        yield return Wait.Until(() => lesson.IsOver && IsPlayerOnMap);
    }

    bool IsTaskButtonLessonDue => CurrentLevel == LevelAfterFirstStar
        && !MetaTutorialController.ShowTaskManagerIcon
        && store.CurrentTasks.Exists(task => task.Id == TaskStates.FirstPaidTask);

    IEnumerator<Wait> ShowTaskManagerIconTutorial()
    {
        store.HasTaskManagerNotif = true;
        lessons.IsShowTaskManagerIconTutorial = true;  // false again when the player opens the task list

        try { yield return Wait.For(Teach(isLearnt: () => !lessons.IsShowTaskManagerIconTutorial, ShowLesson)); }
        finally { lessons.IsShowTaskManagerIconTutorial = false; }

        void ShowLesson() => lessons.ShowTaskManagerIconUi(hud.TaskButton, OnTaskButtonTapped);

        static void OnTaskButtonTapped()
        {
            TaskReports.TaskButtonTapped();
            StoryFlow.ShowPopupTaskManager();
        }
    }

    /// <summary>Teaches a new player to open the task list: shows a card for the task, and a lesson that asks for a tap on it.</summary>
    IEnumerator<Wait> ShowCardWithLesson(TaskModel task)
    {
        yield return Wait.Until(() => IsPlayerOnMap);
        TaskReports.LessonsBegun();
        var card = hud.AddNewTaskItm(task, OnCardTapped);
        yield return Wait.For(Teach(isLearnt: () => MainContainer.PopupManager.Top is TaskListPopup, ShowLesson));
        card.Object.Destroy();  // the player now sees the task in the task list

        // The lesson covers the card and receives its taps, so the lesson needs OnCardTapped too.
        void ShowLesson() => lessons.ShowAddedNewTutorial(card, OnCardTapped);

        static void OnCardTapped()
        {
            TaskReports.CardTapped();
            StoryFlow.ShowPopupTaskManager();
        }
    }

    /// <summary>
    /// Shows a lesson whenever the map is free, and hides it while a dialog is open, until the player has done what it asks for.
    /// </summary>
    IEnumerator<Wait> Teach(Func<bool> isLearnt, Action showLesson)
    {
        while (!isLearnt())
        {
            if (IsPlayerOnMap && !lessons.IsTutorialShown) showLesson();
            else if (!IsPlayerOnMap) lessons.ClearLessonOfMap();
            yield return Wait.Frame;
        }
    }

    /// <summary>Shows a card for each task. A task that has opened again for its second part isn't new and gets no card.</summary>
    void ShowNewAddedTaskAnimation(IEnumerable<TaskModel> tasks)
    {
        foreach (var task in tasks)
        {
            bool isNew = store.GetTwoStepTaskProgress(task) == 0;
            if (isNew) waitingTasks.Enqueue(task);
        }
        bool isShowingCards = cardRoutine is { IsOver: false };
        if (waitingTasks.Count > 0 && !isShowingCards) cardRoutine = Begin(ShowCards());
    }

    IEnumerator<Wait> ShowCards()
    {
        yield return Wait.Seconds(SecondsBeforeFirstCard);
        while (waitingTasks.Count > 0)
        {
            if (IsDialogOverCards) store.HasTaskManagerNotif = true;  // a badge, in case the player leaves the map before the card is shown
            yield return Wait.Until(() => !state.IsMetaRunningTask && !IsDialogOverCards);

            // The player may have done the task meanwhile. Then it needs no card.
            if (waitingTasks.TryDequeue(out var task) && store.IsInCurrentTask(task)) yield return Wait.For(ShowCard(task));
        }
    }

    /// <summary>Shows the card of a new task for a moment. Then it flies into the task button.</summary>
    IEnumerator<Wait> ShowCard(TaskModel task)
    {
        bool wasListOpen = false;
        var card = hud.AddNewTaskItm(task, StoryFlow.ShowPopupTaskManager);
        double endTime = Clock.Time + CardSeconds;
        while (Clock.Time < endTime)
        {
            wasListOpen |= MainContainer.PopupManager.Top is TaskListPopup;
            yield return Wait.Frame;
        }
        card.OrNullIfGone()?.FlyTo(hud.TaskButton);  // the card is gone if the panel was rebuilt meanwhile
        if (!wasListOpen) store.HasTaskManagerNotif = true;  // the button gets a badge, because the player hasn't seen the task in the list
        yield return Wait.Seconds(SecondsBetweenCards);
        card.Object.Destroy();  // does nothing if the card is gone
    }
}

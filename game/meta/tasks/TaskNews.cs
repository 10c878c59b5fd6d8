namespace Wemble.Meta;

/// <summary>Tells the player of new tasks with their cards, and leads a new player to the list with a lesson.</summary>
public sealed class TaskNews(MetaHudPanel hud) : Component
{
    const int LevelOfFirstStar = 2;
    const double FirstAfter = 1, StaySeconds = 1.5, BetweenCards = .5;

    readonly MetaDataRepository store = Run.Current.Get<MetaDataRepository>();
    readonly MapLessons lessons = Run.Current.Get<MapLessons>();
    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly Queue<TaskModel> waiting = new();
    Routine? cards, lesson;

    static int LastLevel => MainContainer.MetaInventory.LastLevel;

    /// <summary>A player who has not won yet is led from the card through the list into the first level, at each visit anew.</summary>
    public static bool IsFirstWay => LastLevel == 1 && !MetaTutorialController.IsTutorialPart1Finished;

    bool IsMapFree => !state.IsMetaCurrentlyBusyWithStartUpTasks() && !MainContainer.PopupManager.IsAnyDialogActive() && hud.IsShown;

    /// <summary>A card would come and go unseen, as under the greeting that follows a scene. The list shows its task anyway.</summary>
    static bool IsCovered => MainContainer.PopupManager.Top is not (null or TaskListPopup);

    /// <summary>Nothing plays any more.</summary>
    /// <param name="opened">The tasks that are new; there may be none.</param>
    public void Tell(IReadOnlyList<TaskModel> opened)
    {
        if (lesson is { IsOver: false }) return;
        if (store.CurrentTasks.Exists(task => MapLessons.IsDoItLessonDue || task.Cost <= MainContainer.MetaInventory.CurrentStar)) store.HasTaskManagerNotif = true;
        var told = IsFirstWay ? [.. store.CurrentTasks] : opened;
        if (IsTaskButtonLessonDue) BeginLesson(ShowTaskManagerIconTutorial());
        else if (IsFirstWay && !MetaTutorialController.NewTaskIsShowen && told is [.., var last]) BeginLesson(ShowFirstCard(last));
        else ShowNewAddedTaskAnimation(told);
    }

    void BeginLesson(IEnumerator<Wait> steps)
    {
        lesson = Begin(steps);
        Begin(HoldGreetings(lesson));
    }

    /// <summary>Also through the list and the scene that the lesson leads to.</summary>
    IEnumerator<Wait> HoldGreetings(Routine until)
    {
        using var greetingsWait = state.PopupWrapperLockers.Hold(this);
        yield return Wait.Until(() => until.IsOver && IsMapFree);
    }

    bool IsTaskButtonLessonDue =>
        LastLevel >= LevelOfFirstStar && !MetaTutorialController.ShowTaskManagerIcon && store.CurrentTasks.Exists(task => task.Id == StoryRehearsal.FirstTask);

    IEnumerator<Wait> ShowTaskManagerIconTutorial()
    {
        store.HasTaskManagerNotif = true;
        lessons.IsShowTaskManagerIconTutorial = true;
        try
        {
            // Whoever comes with more than the first level's star won them before there were tasks.
            yield return Wait.For(Teach(() => !lessons.IsShowTaskManagerIconTutorial, () =>
                lessons.ShowTaskManagerIconUi(hud.TaskButton, hasSavedStars: LastLevel > LevelOfFirstStar, () =>
                {
                    TaskReports.TaskButtonTapped();
                    StoryFlow.ShowPopupTaskManager();
                })));
        }
        finally { lessons.IsShowTaskManagerIconTutorial = false; }
    }

    IEnumerator<Wait> ShowFirstCard(TaskModel task)
    {
        yield return Wait.Until(() => IsMapFree);
        TaskReports.LessonsBegun();
        var card = hud.AddNewTaskItm(task, Tapped);
        yield return Wait.For(Teach(() => MainContainer.PopupManager.Top is TaskListPopup, () => lessons.ShowAddedNewTutorial(card, Tapped)));
        card.Object.Destroy();

        void Tapped()
        {
            TaskReports.CardTapped();
            StoryFlow.ShowPopupTaskManager();
        }
    }

    /// <summary>The lesson shows whenever the map is free, and gives way to what opens by itself meanwhile.</summary>
    IEnumerator<Wait> Teach(Func<bool> isLearnt, Action show)
    {
        while (!isLearnt())
        {
            if (IsMapFree && !lessons.IsTutorialShown) show();
            else if (!IsMapFree) lessons.ClearLessonOfMap();
            yield return Wait.Frame;
        }
    }

    /// <summary>A task that is only open again for its second half is no news.</summary>
    void ShowNewAddedTaskAnimation(IEnumerable<TaskModel> tasks)
    {
        foreach (var task in tasks.Where(task => store.GetTwoStepTaskProgress(task) == 0)) waiting.Enqueue(task);
        if (waiting.Count > 0 && cards is not { IsOver: false }) cards = Begin(ShowCards());
    }

    IEnumerator<Wait> ShowCards()
    {
        yield return Wait.Seconds(FirstAfter);
        while (waiting.Count > 0)
        {
            if (IsCovered) store.HasTaskManagerNotif = true;  // the dialog may lead away from the map
            yield return Wait.Until(() => !state.IsMetaRunningTask && !IsCovered);
            if (waiting.TryDequeue(out var task) && store.IsInCurrentTask(task)) yield return Wait.For(ShowCard(task));
        }
    }

    IEnumerator<Wait> ShowCard(TaskModel task)
    {
        bool isSeenInList = false;
        var card = hud.AddNewTaskItm(task, StoryFlow.ShowPopupTaskManager);
        for (double until = Clock.Time + StaySeconds; Clock.Time < until;)
        {
            isSeenInList |= MainContainer.PopupManager.Top is TaskListPopup;
            yield return Wait.Frame;
        }
        card.OrNullIfGone()?.FlyTo(hud.TaskButton);
        if (!isSeenInList) store.HasTaskManagerNotif = true;
        yield return Wait.Seconds(BetweenCards);
        card.Object.Destroy();
    }
}

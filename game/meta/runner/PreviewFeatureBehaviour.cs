namespace Wemble.Meta;

/// <summary>
/// Opens and closes the previews of <see cref="PreviewFeatureModel"/> on the map. While one is open, the dialogs and counters are hidden,
/// and the preview has its own buttons.
/// </summary>
sealed class PreviewFeatureBehaviour(Camera camera) : Component
{
    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly PreviewFeatureModel model = MetaContainer.PreviewFeatureModel!;
    Canvas canvas = null!;
    PreviewView? view;

    protected override void Created()
    {
        model.Behaviour = this;
        canvas = Canvas.InFrontOf(camera, layer: 2400);
    }

    public TaskRoutine Open(PreviewFeatureConfigurationData preview)
    {
        state.EscapeLocker = true;  // the back key must not close the dialogs meanwhile
        state.IsMetaRunningTask = true;
        SceneScenery.LockMap();
        MainContainer.PopupManager.Object.Active = false;  // hides the open dialogs until the preview ends
        view = canvas.Open(new PreviewView(preview));
        return MetaContainer.TaskRunLogic!.RunTask(preview.TaskModel!, preview.OnTaskFinishCallBack, TaskRunType.Preview);
    }

    protected override void Frame()
    {
        bool endsAutomatically = model.ConfigurationData.PreviewFinishType == PreviewFeatureFinishType.Automatic;
        if (model.HasPlayed && endsAutomatically) model.EndPreview();
    }

    /// <param name="undoesChanges">Whether to undo what the preview has changed on the map.</param>
    public void Close(TaskRoutine routine, bool undoesChanges)
    {
        view?.Close();
        MainContainer.PopupManager.Object.Active = true;
        MainContainer.PopupManager.Top?.IgnoreSecondClick();
        SceneScenery.UnlockMap();
        state.EscapeLocker = false;
        MetaContainer.TaskRunLogic!.Stop(routine, undoesChanges);

        // Stop() has called the preview's callback, which may already have started the next preview.
        state.IsMetaRunningTask = model.IsPreviewOpen || MetaContainer.ScenarioPlayer!.IsBusy;
    }

    /// <summary>
    /// Enables the back key if the map's scene closes during a preview. Otherwise the key would stay disabled when the map opens again.
    /// </summary>
    protected override void Destroyed()
    {
        if (model.IsPreviewOpen) state.EscapeLocker = false;
    }
}

namespace Wemble.Meta;

/// <summary>While a preview plays, its own few buttons stand in for the dialogs and the counters.</summary>
sealed class PreviewFeatureBehaviour(Camera lens) : Component
{
    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly PreviewFeatureModel model = MetaContainer.PreviewFeatureModel!;
    Canvas canvas = null!;
    PreviewView? view;

    protected override void Created()
    {
        model.Behaviour = this;
        canvas = Canvas.InFrontOf(lens, layer: 2400);
    }

    public TaskRoutine Open(PreviewFeatureConfigurationData preview)
    {
        state.IsMetaRunningTask = state.EscapeLocker = true;
        SceneScenery.TakeMap();
        MainContainer.PopupManager.Object.Active = false;
        view = canvas.Open(new PreviewView(preview));
        return MetaContainer.TaskRunLogic!.RunTask(preview.TaskModel!, preview.OnTaskFinishCallBack, TaskRunType.Preview);
    }

    protected override void Frame()
    {
        if (model is { HasPlayed: true, ConfigurationData.PreviewFinishType: PreviewFeatureFinishType.Automatic }) model.EndPreview();
    }

    public void Close(TaskRoutine routine, bool reverts)
    {
        view?.Close();
        MainContainer.PopupManager.Object.Active = true;
        SceneScenery.GiveMapBack();
        state.EscapeLocker = false;
        MetaContainer.TaskRunLogic!.Stop(routine, reverts);
        state.IsMetaRunningTask = model.IsAssigned || MetaContainer.ScenarioPlayer!.IsBusy;
    }

    /// <summary>The lock would outlive the scene.</summary>
    protected override void Destroyed()
    {
        if (model.IsAssigned) state.EscapeLocker = false;
    }
}

namespace Wemble.Meta;

public enum PreviewFeatureUiType { Return, TickAndExit, Empty }

public enum PreviewFeatureFinishType { Manual, Automatic }

/// <summary>
/// What a preview plays, and what the player has over it. No button ends it by itself: its callback calls <c>EndPreview</c>.
/// </summary>
public sealed record PreviewFeatureConfigurationData
{
    public TaskModel? TaskModel { get; init; }

    /// <summary>Words along the top, in the player's language; null: none.</summary>
    public string? PreviewText { get; init; }
    public PreviewFeatureUiType UIType { get; init; }
    public PreviewFeatureFinishType PreviewFinishType { get; init; }

    public Action? OnReturnCallBack { get; init; }
    public Action? OnTickCallBack { get; init; }
    public Action? OnExitCallBack { get; init; }

    /// <summary>When the preview has ended, however that came.</summary>
    public Action? OnTaskFinishCallBack { get; init; }

    /// <summary>The button slides in once this holds; null: it is there from the start.</summary>
    public Func<bool>? ConditionToShowTickButton { get; init; }
    public Func<bool>? ConditionToShowExitButton { get; init; }

    /// <summary>Make a feature's own parts, beside tick and exit: a counter in the upper corner, a price between the buttons.</summary>
    public Func<Component>? TopLeftPanel { get; init; }
    public Func<Component>? BottomMidPanel { get; init; }

    public static PreviewFeatureConfigurationData WithReturn(TaskModel task, string? text, Action returned) =>
        new() { TaskModel = task, PreviewText = text, OnReturnCallBack = returned };

    public static PreviewFeatureConfigurationData WithTickAndExit(TaskModel task, Action ticked, Action exited) =>
        new() { TaskModel = task, UIType = PreviewFeatureUiType.TickAndExit, OnTickCallBack = ticked, OnExitCallBack = exited };

    /// <summary>Without buttons; it ends with its last step.</summary>
    public static PreviewFeatureConfigurationData Automatic(TaskModel task, Action? finished) => new()
    {
        TaskModel = task, UIType = PreviewFeatureUiType.Empty, PreviewFinishType = PreviewFeatureFinishType.Automatic, OnTaskFinishCallBack = finished,
    };
}

/// <summary>Shows the player a prize in the town before it is theirs, and takes it back. One preview at a time.</summary>
public sealed class PreviewFeatureModel
{
    /// <summary>Set it to false just before <see cref="EndPreview"/>, and what was shown stays. It holds for that one end.</summary>
    public bool ShouldRevertTaskState { get; set; } = true;

    public PreviewFeatureConfigurationData ConfigurationData { get; private set; } = new();

    /// <summary>Null while none runs.</summary>
    public TaskRoutine? TaskRoutine { get; private set; }
    public bool IsAssigned => ConfigurationData.TaskModel != null;

    /// <summary>The running preview has shown all it has.</summary>
    public bool HasPlayed => TaskRoutine is { IsFinished: true };

    public event Action OnAssignFinished = () => { };

    internal PreviewFeatureBehaviour? Behaviour { get; set; }

    public void SetPreview(PreviewFeatureConfigurationData configurationData)
    {
        while (IsAssigned) EndPreview();
        ConfigurationData = configurationData;
        if (IsAssigned) TaskRoutine = Behaviour!.Open(configurationData);
        OnAssignFinished();
    }

    /// <summary>All is put away before the preview's own callback runs: that may begin the next one.</summary>
    public void EndPreview()
    {
        var (routine, reverts) = (TaskRoutine, ShouldRevertTaskState);
        (TaskRoutine, ConfigurationData, ShouldRevertTaskState) = (null, new(), true);
        if (routine != null) Behaviour!.Close(routine, reverts);
    }
}

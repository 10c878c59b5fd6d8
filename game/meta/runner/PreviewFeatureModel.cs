namespace Wemble.Meta;

public enum PreviewFeatureUiType { Return, TickAndExit, Empty }

public enum PreviewFeatureFinishType { Manual, Automatic }

/// <summary>
/// Describes a preview, which shows the player how a prize would look in the town: the scene that it plays, and the text and buttons in
/// front of it. A button doesn't end the preview by itself, so its callback has to call <see cref="PreviewFeatureModel.EndPreview"/>.
/// </summary>
public sealed record PreviewFeatureConfigurationData
{
    public TaskModel? TaskModel { get; init; }

    /// <summary>The text at the top of the screen, in the player's language. If null, there is none.</summary>
    public string? PreviewText { get; init; }
    public PreviewFeatureUiType UIType { get; init; }
    public PreviewFeatureFinishType PreviewFinishType { get; init; }

    public Action? OnReturnCallBack { get; init; }
    public Action? OnTickCallBack { get; init; }
    public Action? OnExitCallBack { get; init; }

    /// <summary>Called when the preview has ended, for whatever reason.</summary>
    public Action? OnTaskFinishCallBack { get; init; }

    /// <summary>The tick button slides in when this returns true. If null, the button is visible from the start.</summary>
    public Func<bool>? ConditionToShowTickButton { get; init; }

    /// <summary>The exit button slides in when this returns true. If null, the button is visible from the start.</summary>
    public Func<bool>? ConditionToShowExitButton { get; init; }

    /// <summary>Makes something for the upper corner, such as a counter. Only for previews with tick and exit buttons.</summary>
    public Func<Component>? TopLeftPanel { get; init; }

    /// <summary>Makes something that stands between the tick and exit buttons, such as a price.</summary>
    public Func<Component>? BottomMidPanel { get; init; }

    public static PreviewFeatureConfigurationData WithReturn(TaskModel task, string? text, Action returned) =>
        new() { TaskModel = task, PreviewText = text, OnReturnCallBack = returned };

    public static PreviewFeatureConfigurationData WithTickAndExit(TaskModel task, Action ticked, Action exited) =>
        new() { TaskModel = task, UIType = PreviewFeatureUiType.TickAndExit, OnTickCallBack = ticked, OnExitCallBack = exited };

    /// <summary>A preview without buttons, which ends after its last step.</summary>
    public static PreviewFeatureConfigurationData Automatic(TaskModel task, Action? finished) => new()
    {
        TaskModel = task,
        UIType = PreviewFeatureUiType.Empty,
        PreviewFinishType = PreviewFeatureFinishType.Automatic,
        OnTaskFinishCallBack = finished,
    };
}

/// <summary>Starts a preview, and undoes its changes to the town when it ends. Only one preview plays at a time.</summary>
public sealed class PreviewFeatureModel
{
    /// <summary>
    /// Whether the changes of the preview are undone at its end. To keep them, set this to false just before <see cref="EndPreview"/>.
    /// After that it is true again.
    /// </summary>
    public bool ShouldRevertTaskState { get; set; } = true;

    public PreviewFeatureConfigurationData ConfigurationData { get; private set; } = new();

    /// <summary>Null if no preview is playing.</summary>
    public TaskRoutine? TaskRoutine { get; private set; }

    /// <summary>Whether a preview is playing, or has played and isn't closed yet.</summary>
    public bool IsPreviewOpen => ConfigurationData.TaskModel != null;

    /// <summary>Whether the last step of the current preview has ended.</summary>
    public bool HasPlayed => TaskRoutine is { IsFinished: true };

    /// <summary>Raised when <see cref="SetPreview"/> has ended the old preview and started the new one.</summary>
    public event Action OnAssignFinished = () => { };

    internal PreviewFeatureBehaviour? Behaviour { get; set; }

    public void SetPreview(PreviewFeatureConfigurationData configurationData)
    {
        while (IsPreviewOpen) EndPreview();  // a loop, because the callback of the old preview may start another one
        ConfigurationData = configurationData;
        if (IsPreviewOpen) TaskRoutine = Behaviour!.Open(configurationData);
        OnAssignFinished();
    }

    public void EndPreview()
    {
        var routine = TaskRoutine;
        bool undoesChanges = ShouldRevertTaskState;

        // Reset everything first, because the callback of this preview may already start the next one.
        TaskRoutine = null;
        ConfigurationData = new();
        ShouldRevertTaskState = true;
        if (routine != null) Behaviour!.Close(routine, undoesChanges);
    }
}

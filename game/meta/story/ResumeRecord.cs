using System.Numerics;

namespace Wemble.Meta;

/// <summary>What is stored of the task that plays, so that it goes on after the game was closed. SAVE: its keys.</summary>
public sealed class ResumeRecord(Run run)
{
    const string HasKey = "Has_Unfinished_Task", IdKey = "Unfinished_Task_Id", StepKey = "Last_Step_Done";
    const string PlaceKey = "Last_Camera_Pos_Of_Unfinished_Task", SizeKey = "Last_Camera_Size_Of_Unfinished_Task";

    readonly Prefs prefs = run.Get<Prefs>();

    public bool HasUnfinishedTask => PlayerPrefHelper.GetBool(HasKey);
    public int UnfinishedTaskId => prefs.Int(IdKey);

    /// <summary>The step that ended last. A resumed task plays it again.</summary>
    public int LastStepDone => Stored.Count(StepKey);

    /// <summary>Zero where no step has moved the camera. Saved with the next step.</summary>
    public Vector3 CameraPosition
    {
        get => PlayerPrefHelper.GetVector(PlaceKey);
        set => PlayerPrefHelper.SetVector(PlaceKey, value);
    }

    public float CameraSize
    {
        get => prefs.Number(SizeKey);
        set => prefs.Set(SizeKey, value);
    }

    public void TaskStarted(int taskId)
    {
        PlayerPrefHelper.SetBool(HasKey, true);
        prefs.Set(IdKey, taskId);
        prefs.Save();
    }

    public void SetLastStepIndex(int step)
    {
        prefs.Set(StepKey, step);
        prefs.Save();
    }

    /// <summary>The story has changed under the task that was cut off: this one plays in its place, from its first step.</summary>
    /// <param name="task">Null: nothing is left to play.</param>
    public void BeginAgainWith(TaskModel? task)
    {
        if (!prefs.Has(HasKey)) return;
        if (task != null) prefs.Set(IdKey, task.Id);
        string[] stale = task != null ? [PlaceKey, SizeKey] : [PlaceKey, SizeKey, HasKey, IdKey];
        Array.ForEach(stale, prefs.Delete);
        SetLastStepIndex(0);
    }

    /// <summary>From another installation, whose camera is not known.</summary>
    public void Restore(int? taskId, int lastStepDone)
    {
        prefs.Delete(PlaceKey);
        prefs.Delete(SizeKey);
        PlayerPrefHelper.SetBool(HasKey, taskId != null);
        if (taskId != null) prefs.Set(IdKey, taskId.Value);
        SetLastStepIndex(lastStepDone);
    }

    public void TaskFinished()
    {
        PlayerPrefHelper.SetBool(HasKey, false);
        SetLastStepIndex(0);
    }
}

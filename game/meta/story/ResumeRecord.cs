using System.Numerics;

namespace Wemble.Meta;

/// <summary>
/// Stores which task is playing and how far it has come, so that it continues at the next start if the game is closed meanwhile. SAVE:
/// don't change the key names.
/// </summary>
public sealed class ResumeRecord(Run run)
{
    const string UnfinishedFlagKey = "Has_Unfinished_Task", IdKey = "Unfinished_Task_Id", StepKey = "Last_Step_Done";
    const string CameraPositionKey = "Last_Camera_Pos_Of_Unfinished_Task", CameraSizeKey = "Last_Camera_Size_Of_Unfinished_Task";

    readonly Prefs prefs = run.Get<Prefs>();

    public bool HasUnfinishedTask => PlayerPrefHelper.GetBool(UnfinishedFlagKey);
    public int UnfinishedTaskId => prefs.Int(IdKey);

    /// <summary>The index of the last finished step. A task that is continued plays this step again.</summary>
    public int LastStepDone => Stored.Count(StepKey);

    /// <summary>Where the camera was when the last step ended; zero if it isn't known. <see cref="SetLastStepIndex"/> saves it.</summary>
    public Vector3 CameraPosition
    {
        get => PlayerPrefHelper.GetVector(CameraPositionKey);
        set => PlayerPrefHelper.SetVector(CameraPositionKey, value);
    }

    public float CameraSize
    {
        get => prefs.Number(CameraSizeKey);
        set => prefs.Set(CameraSizeKey, value);
    }

    public void TaskStarted(int taskId)
    {
        PlayerPrefHelper.SetBool(UnfinishedFlagKey, true);
        prefs.Set(IdKey, taskId);
        prefs.Save();
    }

    public void SetLastStepIndex(int step)
    {
        prefs.Set(StepKey, step);
        prefs.Save();
    }

    public void TaskFinished()
    {
        PlayerPrefHelper.SetBool(UnfinishedFlagKey, false);
        SetLastStepIndex(0);
    }

    /// <summary>
    /// Replaces the unfinished task after an update of the game has changed the story. The new task plays from its first step.
    /// </summary>
    /// <param name="task">If null, nothing plays at the next start.</param>
    public void BeginAgainWith(TaskModel? task)
    {
        if (!prefs.Has(UnfinishedFlagKey)) return;
        if (task != null)
        {
            prefs.Set(IdKey, task.Id);
        }
        else
        {
            prefs.Delete(UnfinishedFlagKey);
            prefs.Delete(IdKey);
        }
        ForgetCamera();
        SetLastStepIndex(0);
    }

    /// <summary>Called when a cloud save is loaded. The save doesn't contain the camera's position.</summary>
    /// <param name="taskId">Null if the save has no unfinished task.</param>
    public void Restore(int? taskId, int lastStepDone)
    {
        ForgetCamera();
        PlayerPrefHelper.SetBool(UnfinishedFlagKey, taskId != null);
        if (taskId != null) prefs.Set(IdKey, taskId.Value);
        SetLastStepIndex(lastStepDone);
    }

    void ForgetCamera()
    {
        prefs.Delete(CameraPositionKey);
        prefs.Delete(CameraSizeKey);
    }
}

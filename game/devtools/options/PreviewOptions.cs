using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.Meta;

namespace Wemble.DevTools;

[Category("TaskPreviewer")]
sealed class PreviewOptions(Run run)
{
    [Option("The first task's day."), Range(1, 100)]
    public int StartDay { get; set; } = 1;

    [Option("The first task's place in its day."), Range(1, 100)]
    public int StartTask { get; set; } = 1;

    [Option("The last task's day."), Range(1, 100)]
    public int EndDay { get; set; } = 1;

    [Option("The last task's place in its day."), Range(1, 100)]
    public int EndTask { get; set; } = 1;

    [Option("So many times as fast."), Range(1, 10)]
    public int SpeedOfTaskPreview { get; set; } = 1;

    [Option("Seconds that a line stays."), Range(1, 10)]
    public int TimeIntervalBetweenSteps { get; set; } = 1;

    [Option("The look that is taken where a player would choose.")]
    public ItemDecorationVariation ItemDecorationVariation { get; set; }

    [Option("Plays the tasks from StartDay to EndDay in a row, by themselves.", ClosesPanel = true)]
    public Task StartTaskPreview()
    {
        if (TaskPreviewer.Current is not { } previewer)
        {
            run.Note("Should Be in Meta Scene to Preview Tasks");
            return Task.CompletedTask;
        }
        var model = TaskPreviewer.GetTaskPreviewModel();
        (model.startDayNumber, model.startTaskNumber, model.endDayNumber, model.endTaskNumber) = (StartDay, StartTask, EndDay, EndTask);
        (model.speedOfTasks, model.timeIntervalBetweenSteps, model.itemDecorationVariation) = (SpeedOfTaskPreview, TimeIntervalBetweenSteps, ItemDecorationVariation);
        previewer.PreviewTasks();
        return run.Wait(() => !previewer.IsRunning);
    }

    [Option("The preview stops after the task that plays.", OptionPlace.Map)]
    public void PauseTaskPreview() => TaskPreviewer.Current!.PauseTheTaskPreviewExecution();
}

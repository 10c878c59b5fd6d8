/*
 * Plays a range of story tasks without a player. The properties hold the settings until
 * StartTaskPreview copies them into the previewer's model and starts it. Its task lasts as long as
 * the preview, so the next option waits for the end.
 */
using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.Meta;

namespace Wemble.DevTools;

[Category("TaskPreviewer")]
sealed class PreviewOptions(Run run)
{
    [Option("The day of the first task."), Range(1, 100)]
    public int StartDay { get; set; } = 1;

    [Option("The number of the first task in its day."), Range(1, 100)]
    public int StartTask { get; set; } = 1;

    [Option("The day of the last task."), Range(1, 100)]
    public int EndDay { get; set; } = 1;

    [Option("The number of the last task in its day."), Range(1, 100)]
    public int EndTask { get; set; } = 1;

    [Option("How many times faster than normal the tasks are played."), Range(1, 10)]
    public int SpeedOfTaskPreview { get; set; } = 1;

    [Option("How many seconds each line of the story stays."), Range(1, 10)]
    public int TimeIntervalBetweenSteps { get; set; } = 1;

    [Option("The look that is chosen where the player could choose one.")]
    public ItemDecorationVariation ItemDecorationVariation { get; set; }

    [Option("Plays all tasks from StartDay to EndDay automatically.", ClosesPanel = true)]
    public Task StartTaskPreview()
    {
        // This option isn't restricted to the map, so there may be no previewer.
        var previewer = TaskPreviewer.Current;
        if (previewer == null)
        {
            run.Note("Should Be in Meta Scene to Preview Tasks");
            // A finished task lets the caller go on at once.
            return Task.CompletedTask;
        }
        // Fill the model before PreviewTasks; values set in the properties later don't reach it.
        var model = TaskPreviewer.GetTaskPreviewModel();
        model.startDayNumber = StartDay;
        model.startTaskNumber = StartTask;
        model.endDayNumber = EndDay;
        model.endTaskNumber = EndTask;
        model.speedOfTasks = SpeedOfTaskPreview;
        model.timeIntervalBetweenSteps = TimeIntervalBetweenSteps;
        model.itemDecorationVariation = ItemDecorationVariation;
        previewer.PreviewTasks();
        // Checks at once and then every 0.1 seconds, so IsRunning must already be true when
        // PreviewTasks returns.
        return run.Wait(() => !previewer.IsRunning);
    }

    /// <summary>
    /// Relies on the map for a previewer, as it has no null check.
    /// </summary>
    [Option("Ends the preview after the current task.", OptionPlace.Map)]
    public void PauseTaskPreview() => TaskPreviewer.Current!.PauseTheTaskPreviewExecution();
}

using Wemble.AdsAnalytics;

namespace Wemble.Level;

/// <summary>Reports the start, the steps and the end of a lesson. Their ids and names come from the level file.</summary>
static class LessonReports
{
    public static void LessonStarted(LevelRuntimeModel level) =>
        GameAnalytics.EventTutorial(level.LevelStartStepId, level.LevelStartStepName, level.LevelNumber, isFromCore: true);

    public static void StepFinished(LevelRuntimeModel level, CoreTutorialStep step)
    {
        TutorialReports.StepDone(step.StepId, step.StepName, level.LevelNumber);
        bool isLastStep = step == level.TutorialSteps[^1];
        if (isLastStep)
            GameAnalytics.EventTutorial(level.LevelComplateStepId, level.LevelComplateStepName, level.LevelNumber, isFromCore: true);
    }
}

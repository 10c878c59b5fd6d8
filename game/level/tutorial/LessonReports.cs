using Wemble.AdsAnalytics;

namespace Wemble.Level;

/// <summary>A lesson's start, steps and end, under the names that its level gives them.</summary>
static class LessonReports
{
    public static void Began(LevelRuntimeModel level) =>
        GameAnalytics.EventTutorial(level.LevelStartStepId, level.LevelStartStepName, level.LevelNumber, isFromCore: true);

    public static void Finished(LevelRuntimeModel level, CoreTutorialStep step)
    {
        TutorialReports.StepDone(step.StepId, step.StepName, level.LevelNumber);
        if (step == level.TutorialSteps[^1]) GameAnalytics.EventTutorial(level.LevelComplateStepId, level.LevelComplateStepName, level.LevelNumber, isFromCore: true);
    }
}

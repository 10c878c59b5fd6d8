using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>Plays the scene that begins a new season, and then opens the season's introduction.</summary>
sealed class SeasonPassStartupTaskRunner : IStartupTaskRunner
{
    SeasonPassSnow? snow;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public FeaturesType GetFeatureType() => FeaturesType.SeasonPass;
    public bool CheckConditionsToPlayTask() => SeasonPassPref.IsActive && !SeasonPassPref.IsStartingTaskShown;
    public void OnBeforeTaskStart() => snow = SeasonPassSnow.StartInFrontOf(MetaContainer.MetaHudPanel!, Pass.Look.Burst);
    public TaskModel GetTask() => Pass.SeasonPassConfig.GetSeasonPassStartTask();
    public TaskRunType GetTaskRunType() => TaskRunType.Scenario;
    public bool ShouldStopTaskScheduler() => true;  // the introduction opens, so no other feature's scene may follow

    public void OnAfterTaskDone()
    {
        SeasonPassLogic.Activate();
        MainContainer.PopupManager.ShowDialog<SeasonpassIntroPopup>(SeasonpassIntroPopup.Path);
        snow?.DestroySnow();
    }
}

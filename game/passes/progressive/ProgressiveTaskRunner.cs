using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>Shows the prize in the garden once, when a run begins, and then its cards.</summary>
sealed class ProgressiveTaskRunner(ProgressiveOfferContainer offer) : IStartupTaskRunner
{
    public FeaturesType GetFeatureType() => FeaturesType.ProgressiveOffer;
    public bool CheckConditionsToPlayTask() => offer.ActivationState == EventState.Active && !offer.Active.SeenStartTask;
    public TaskModel GetTask() => GardenPrize.Scene(offer.AssetModel.StartTask);
    public TaskRunType GetTaskRunType() => TaskRunType.Preview;
    public bool ShouldStopTaskScheduler() => true;

    public void OnAfterTaskDone()
    {
        offer.Active.SeenStartTask = true;
        offer.Save();
        ProgressiveOfferActivePopup.Open();
    }
}

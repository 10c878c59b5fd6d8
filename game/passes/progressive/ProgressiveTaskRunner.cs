using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>
/// When the offer begins, shows the player once how the peacock would look in the garden, and then opens the dialog with the cards.
/// </summary>
sealed class ProgressiveTaskRunner(ProgressiveOfferContainer offer) : IStartupTaskRunner
{
    public FeaturesType GetFeatureType() => FeaturesType.ProgressiveOffer;
    public bool CheckConditionsToPlayTask() => offer.ActivationState == EventState.Active && !offer.StoredOffer.SeenStartTask;
    public TaskModel GetTask() => GardenPrize.Scene(offer.AssetModel.StartTask);
    public TaskRunType GetTaskRunType() => TaskRunType.Preview;
    public bool ShouldStopTaskScheduler() => true;  // the dialog with the cards opens, so no other feature's scene may follow

    public void OnAfterTaskDone()
    {
        offer.StoredOffer.SeenStartTask = true;
        offer.Save();
        ProgressiveOfferActivePopup.Open();
    }
}

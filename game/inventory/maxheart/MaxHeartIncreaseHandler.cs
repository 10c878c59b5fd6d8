namespace Wemble.Inventory;

/// <summary>
/// Creates a feature's <see cref="MaxHeartModel"/> when the map opens, so that its bonus counts for the maximum of hearts. Can also switch
/// the bonus on and off.
/// </summary>
public sealed class MaxHeartIncreaseHandler(FeaturesType type) : Component
{
    MaxHeartModel? model;

    protected override void Started() => Begin(FindOrCreateModel());

    IEnumerator<Wait> FindOrCreateModel()
    {
        yield return Wait.EndOfFrame;
        model = MainContainer.MaxHeartLogic.FindOrMake(type);
    }

    public void ActiveMaxHeartIncrease()
    {
        if (model != null) model.IsActive = true;
    }

    public void DeactivateMaxHeartIncrease()
    {
        if (model != null) model.IsActive = false;
    }
}

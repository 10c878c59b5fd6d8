namespace Wemble.Inventory;

/// <summary>Stands beside a feature that raises the maximum of hearts, and switches its bonus.</summary>
public sealed class MaxHeartIncreaseHandler(FeaturesType type) : Component
{
    MaxHeartModel? model;

    protected override void Started() => Begin(TakeModel());

    IEnumerator<Wait> TakeModel()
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

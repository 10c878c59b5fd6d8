namespace Wemble.Inventory;

/// <summary>Lets a feature switch its bonus on the maximum of hearts on and off.</summary>
public sealed class MaxHeartIncreaseHandler(FeaturesType type) : Component
{
    MaxHeartModel? model;

    protected override void Started() => Begin(FindModel());

    IEnumerator<Wait> FindModel()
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

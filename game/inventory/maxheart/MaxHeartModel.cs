namespace Wemble.Inventory;

/// <summary>How many hearts a feature adds to the maximum, and whether it does so now.</summary>
public sealed class MaxHeartModel(FeaturesType type, bool isActive, int addedMaxHeart)
{
    public FeaturesType Type { get; } = type;
    public event Action OnStateChanged = () => { };

    public bool IsActive
    {
        get => isActive;
        set
        {
            if (isActive == value) return;
            isActive = value;
            OnStateChanged();
        }
    }

    public int AddedMaxHeart
    {
        get => addedMaxHeart;
        set
        {
            if (addedMaxHeart == value) return;
            addedMaxHeart = value;
            OnStateChanged();
        }
    }
}

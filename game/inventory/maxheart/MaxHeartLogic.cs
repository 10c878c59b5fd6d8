namespace Wemble.Inventory;

/// <summary>
/// Calculates the maximum of hearts and stores it in the stock. Features can raise it: the <see cref="MaxHeartModel"/> of a feature is its
/// bonus.
/// </summary>
public sealed class MaxHeartLogic(Run run)
{
    readonly List<MaxHeartModel> models = [];
    readonly Dictionary<FeaturesType, Func<MaxHeartModel>> modelFactories = [];

    /// <param name="createModel">Called when the feature's model is needed for the first time.</param>
    public void Register(FeaturesType type, Func<MaxHeartModel> createModel) => modelFactories[type] = createModel;

    /// <returns>Null if the feature has no model yet.</returns>
    // PERF: the map calls this in every frame. A loop allocates nothing, a lambda would.
    public MaxHeartModel? Find(FeaturesType type)
    {
        foreach (var model in models)
            if (model.Type == type) return model;
        return null;
    }

    /// <summary>Finds the feature's model, or creates it the first time.</summary>
    public MaxHeartModel FindOrMake(FeaturesType type)
    {
        var known = Find(type);
        if (known != null) return known;
        if (!modelFactories.TryGetValue(type, out var createModel))
            throw new ArgumentOutOfRangeException(nameof(type), type, "This feature does not raise the maximum of hearts.");
        var model = createModel();
        SubscribeMaxHeartModels(model);  // also adds it to the models that Find searches
        return model;
    }

    /// <summary>Adds a feature's model. From then on each change of it changes the maximum.</summary>
    public void SubscribeMaxHeartModels(MaxHeartModel model)
    {
        models.Add(model);
        model.OnStateChanged += EvaluateMaxHeartAndSetHeartToMax;
    }

    /// <summary>The maximum with the bonuses that are active now.</summary>
    public int EvaluateMaxHeart() => CalculateMaxHeart(model => model.IsActive);

    /// <summary>The maximum that the player would have if this feature were active too.</summary>
    public int GetMaxHeartWhenFeatureGetsActivated(FeaturesType type) =>
        CalculateMaxHeart(model => model.IsActive || model.Type == type);

    public int GetMaxHeartWhenFeatureGetsDeActivated(FeaturesType type) =>
        CalculateMaxHeart(model => model.IsActive && model.Type != type);

    /// <summary>
    /// Adds the features' bonuses to the usual maximum. The configuration puts the features into groups, and only the largest bonus of each
    /// group counts.
    /// </summary>
    /// <param name="isCounted">Says whether a feature's bonus is taken into account.</param>
    int CalculateMaxHeart(Func<MaxHeartModel, bool> isCounted)
    {
        var groups = run.Get<Assets>().Load<MaxHeartsOverlapConfig>("data/MaxHeartConfigs/MaxHeartsOverlapConfig")!.OverlappedFeatures;
        return MainContainer.GameEconomyConfig.MaxHeart + groups.Sum(LargestBonus);

        int LargestBonus(FeaturesType[] group)
        {
            int largest = 0;
            foreach (var type in group)
            {
                var model = Find(type);
                if (model != null && isCounted(model)) largest = Math.Max(largest, model.AddedMaxHeart);
            }
            return largest;
        }
    }

    /// <summary>Stores the maximum. If the player has more hearts than that, the surplus is lost.</summary>
    public void EvaluateAndSetMaxHeart()
    {
        int max = EvaluateMaxHeart();
        var inventory = MainContainer.MetaInventory;
        inventory.SetMaxHeart(max);
        if (max < inventory.Heart) inventory.Heart = max;
    }

    /// <summary>Called when a bonus changes. The player gets as many hearts as all active bonuses add, up to the new maximum.</summary>
    void EvaluateMaxHeartAndSetHeartToMax()
    {
        int max = EvaluateMaxHeart();
        var inventory = MainContainer.MetaInventory;
        inventory.SetMaxHeart(max);
        int heartsFromBonuses = max - MainContainer.GameEconomyConfig.MaxHeart;
        inventory.Heart += heartsFromBonuses;
    }
}

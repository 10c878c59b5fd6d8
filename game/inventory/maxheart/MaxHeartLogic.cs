namespace Wemble.Inventory;

/// <summary>Works out the maximum of hearts from the features that raise it, and stores it in the inventory.</summary>
public sealed class MaxHeartLogic(Run run)
{
    readonly List<MaxHeartModel> models = [];
    readonly Dictionary<FeaturesType, Func<MaxHeartModel>> makers = [];

    /// <summary>A feature tells here how its bonus stands when it is first needed.</summary>
    public void Register(FeaturesType type, Func<MaxHeartModel> make) => makers[type] = make;

    /// <summary>PERF: the map asks in every frame, so no closure is made.</summary>
    public MaxHeartModel? Find(FeaturesType type)
    {
        foreach (var model in models)
            if (model.Type == type) return model;
        return null;
    }

    /// <summary>The feature's one model of this run.</summary>
    public MaxHeartModel FindOrMake(FeaturesType type)
    {
        if (Find(type) is { } there) return there;
        if (!makers.TryGetValue(type, out var make)) throw new ArgumentOutOfRangeException(nameof(type), type, "This feature does not raise the maximum of hearts.");
        var made = make();
        SubscribeMaxHeartModels(made);
        return made;
    }

    public void SubscribeMaxHeartModels(MaxHeartModel model)
    {
        models.Add(model);
        model.OnStateChanged += EvaluateMaxHeartAndSetHeartToMax;
    }

    public int EvaluateMaxHeart() => MaxHeartWhen(model => model.IsActive);

    /// <summary>What the player would have with that feature.</summary>
    public int GetMaxHeartWhenFeatureGetsActivated(FeaturesType type) => MaxHeartWhen(model => model.IsActive || model.Type == type);

    public int GetMaxHeartWhenFeatureGetsDeActivated(FeaturesType type) => MaxHeartWhen(model => model.IsActive && model.Type != type);

    int MaxHeartWhen(Func<MaxHeartModel, bool> counts)
    {
        var groups = run.Get<Assets>().Load<MaxHeartsOverlapConfig>("data/MaxHeartConfigs/MaxHeartsOverlapConfig")!.OverlappedFeatures;
        return MainContainer.GameEconomyConfig.MaxHeart + groups.Sum(group => group
            .Select(Find).Where(model => model != null && counts(model)).Select(model => model!.AddedMaxHeart)
            .Append(0).Max());
    }

    /// <summary>Hearts above the maximum come down to it.</summary>
    public void EvaluateAndSetMaxHeart()
    {
        int max = EvaluateMaxHeart();
        var inventory = MainContainer.MetaInventory;
        inventory.SetMaxHeart(max);
        if (max < inventory.Heart) inventory.Heart = max;
    }

    /// <summary>Each change of a bonus gives the whole present bonus in hearts, up to the new maximum.</summary>
    void EvaluateMaxHeartAndSetHeartToMax()
    {
        int max = EvaluateMaxHeart();
        var inventory = MainContainer.MetaInventory;
        inventory.SetMaxHeart(max);
        inventory.Heart += max - MainContainer.GameEconomyConfig.MaxHeart;
    }
}

namespace Wemble.Passes;

public sealed class SeasonPassStepInfo
{
    public int Step;

    /// <summary>Medals from the step before to this one.</summary>
    public int PointCount;

    /// <summary>The name of its prize for the garden.</summary>
    public string stepTitle = "";
    public bool IsLastStep, isFirstStep, IsEndMegaPrize;
    public SeasonPassReward FreeReward = new(), VIPReward = new();

    public SeasonPassReward Reward(bool isVip) => isVip ? VIPReward : FreeReward;

    internal string? FindFault(int number, bool isLast, SaesonPassSpriteContainer look)
    {
        if (Step != number) return $"step {Step} stands where step {number} belongs";
        if (Step > 0 && PointCount <= 0) return $"step {Step} costs no medals";
        if (IsEndMegaPrize && !isLast) return "steps follow the mega prize";
        return FreeReward.IsSound(look) && VIPReward.IsSound(look) ? null : $"a gift of step {Step} names a picture, a scene or a portrait that is not there";
    }
}

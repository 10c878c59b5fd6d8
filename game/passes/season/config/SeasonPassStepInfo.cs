namespace Wemble.Passes;

/// <summary>A step of the season's track, with its gift on the free track and its gift on the golden track.</summary>
public sealed class SeasonPassStepInfo
{
    public int Step;

    /// <summary>How many medals the player needs to get from the previous step to this one.</summary>
    public int PointCount;

    /// <summary>The name of the step's guest for the garden, if it has one.</summary>
    public string stepTitle = "";
    public bool IsLastStep, isFirstStep, IsEndMegaPrize;
    public SeasonPassReward FreeReward = new(), VIPReward = new();

    public SeasonPassReward Reward(bool isVip) => isVip ? VIPReward : FreeReward;

    /// <param name="index">The step's position in the list of steps.</param>
    /// <returns>Why the step can't be played. Null if it can.</returns>
    internal string? FindFault(int index, bool isLast, SaesonPassSpriteContainer look)
    {
        if (Step != index) return $"step {Step} stands where step {index} belongs";
        if (Step > 0 && PointCount <= 0) return $"step {Step} costs no medals";
        if (IsEndMegaPrize && !isLast) return "steps follow the mega prize";
        bool areGiftsValid = FreeReward.IsValid(look) && VIPReward.IsValid(look);
        return areGiftsValid ? null : $"a gift of step {Step} names a picture, a scene or a portrait that is not there";
    }
}

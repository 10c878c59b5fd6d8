namespace Wemble.Ui;

/// <summary>Follows a value in small steps, so that a counter counts up or down to it instead of jumping.</summary>
sealed class ClimbingNumber(Func<int> value) : Component
{
    /// <summary>How much of the remaining difference is added in one frame.</summary>
    const float SharePerFrame = .14f;

    /// <summary>The number to show now.</summary>
    public int ShownValue { get; private set; }

    protected override void Created() => ShownValue = value();

    protected override void LateFrame()
    {
        int difference = value() - ShownValue;
        if (difference == 0) return;
        int step = (int)(difference * SharePerFrame);
        ShownValue += step != 0 ? step : Math.Sign(difference);
    }
}

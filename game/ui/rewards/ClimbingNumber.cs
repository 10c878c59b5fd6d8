namespace Wemble.Ui;

/// <summary>Follows a value quickly, but so that the eye sees it climb.</summary>
/// <param name="from">Null: it begins at the value.</param>
sealed class ClimbingNumber(Func<int> value, int? from = null) : Component
{
    const float ShareInFrame = .14f;

    public int Now { get; private set; }

    protected override void Created() => Now = from ?? value();

    protected override void LateFrame()
    {
        int left = value() - Now;
        if (left == 0) return;
        int step = (int)(left * ShareInFrame);
        Now += step != 0 ? step : Math.Sign(left);
    }
}

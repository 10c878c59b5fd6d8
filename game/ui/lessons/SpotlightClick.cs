namespace Wemble.Ui;

/// <summary>What a click does while a <see cref="Spotlight"/> is shown. The target is the part that it lights.</summary>
public enum SpotlightClick
{
    /// <summary>A click anywhere closes the spotlight.</summary>
    ClosesAnywhere,

    /// <summary>A click on the target closes the spotlight. The target itself doesn't receive the click.</summary>
    ClosesOnTarget,

    /// <summary>The target receives clicks as usual. The code that shows the spotlight has to close it.</summary>
    GoesToTarget,

    /// <summary>Clicks do nothing. The code that shows the spotlight has to close it, for example with a button in the bubble.</summary>
    Ignored,
}

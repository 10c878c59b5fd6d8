namespace Wemble.Ui;

/// <summary>Where a click ends a <see cref="Spotlight"/>.</summary>
public enum SpotlightClick
{
    ClosesAnywhere,

    /// <summary>On what is lit, which itself hears nothing of it.</summary>
    ClosesOnTarget,

    /// <summary>What is lit takes the click as always; who showed the lesson closes it.</summary>
    GoesToTarget,

    /// <summary>Who showed the lesson closes it, or a button in its bubble.</summary>
    Ignored,
}

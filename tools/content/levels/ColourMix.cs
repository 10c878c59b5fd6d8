namespace Wemble.ContentBuilder;

/// <summary>How a level is adjusted to a player who loses it often, or who wins often.</summary>
enum DifficultyAdjustment { None, Easier, Easiest, Harder }

/// <summary>
/// Adjusts the difficulty of a level by changing how often each colour falls onto the board. The fewer colours there are, the easier is the
/// level. It isn't enough to drop more tiles of one colour, because single tiles of the other colours would still be in the way.
/// </summary>
/// <param name="designed">How often each colour of the level falls, as designed.</param>
/// <param name="wanted">The colours that the level's targets and bottles ask for.</param>
/// <param name="isHard">True if the level looks difficult to the player. It should stay a challenge when it is made easier.</param>
sealed class ColourMix(double[] designed, int[] wanted, bool isHard)
{
    /// <summary>Weights are raised to this power to make them more even.</summary>
    const double BalancingPower = .75;

    /// <summary>
    /// A harder level gets an additional colour. Its weight is this share of the other colours' average weight, times their number minus
    /// one.
    /// </summary>
    const double AdditionalColourShare = .07;

    /// <summary>
    /// The steps by which a level gets easier: the factor for the colours that the player wants, and the factor for the rarest other
    /// colour. That one never disappears completely, because coloured crates and chains may need it.
    /// </summary>
    static readonly (double Wanted, double Rarest)[] easierSteps = [(1.5, .5), (1.5, .25), (2, .1), (2.5, .1)];

    /// <summary>
    /// The step for an easier level. The easiest level takes the next one. The more colours a level has, the more it may be eased: with
    /// three colours, one less would leave nothing to think about.
    /// </summary>
    int StepOfEasier => Math.Clamp(designed.Length - (isHard ? 4 : 3), 0, easierSteps.Length - 2);

    /// <returns>How often each colour falls in the adjusted level.</returns>
    public double[] Adjusted(DifficultyAdjustment adjustment) => adjustment switch
    {
        DifficultyAdjustment.Easier => Easier(easierSteps[StepOfEasier]),
        DifficultyAdjustment.Easiest => Easier(easierSteps[StepOfEasier + 1]),
        DifficultyAdjustment.Harder => Harder(),
        _ => designed,
    };

    /// <summary>
    /// Drops more tiles of the colours that the player wants, and fewer of the rarest other colour. With almost one colour less, the groups
    /// on the board get larger.
    /// </summary>
    double[] Easier((double Wanted, double Rarest) factors)
    {
        int[] favoured = FavouredColours();
        int rarestOther = RarestOf(Enumerable.Range(0, designed.Length).Except(favoured));
        double[] weights = [.. designed];
        for (int colour = 0; colour < weights.Length; colour++)
        {
            if (favoured.Contains(colour)) weights[colour] *= factors.Wanted;
            else if (colour == rarestOther) weights[colour] *= factors.Rarest;
        }
        return weights;
    }

    /// <summary>The rarest of these colours. If several are equally rare, the last one.</summary>
    int RarestOf(IEnumerable<int> colours) => colours.Reverse().MinBy(colour => designed[colour]);

    /// <summary>
    /// The colours of which an easier level drops more: those that the player wants, or else the most frequent one. At least one colour is
    /// never among them.
    /// </summary>
    int[] FavouredColours()
    {
        if (wanted.Length == 0) return [Array.IndexOf(designed, designed.Max())];
        bool areAllWanted = wanted.Length >= designed.Length;
        return areAllWanted ? wanted[..1] : wanted;
    }

    /// <summary>
    /// Makes the colours more equally frequent, and adds a few tiles of another colour that get in the way. Making one colour rarer would
    /// be no use: the groups of the other colours would only get larger.
    /// </summary>
    double[] Harder()
    {
        double[] balanced = [.. designed.Select(weight => Math.Pow(weight, BalancingPower))];
        bool hasAllColours = designed.Length >= Target.Colours.Length;
        if (hasAllColours) return balanced;
        return [.. balanced, AdditionalColourShare * (designed.Length - 1) * balanced.Average()];
    }
}

using System.Security.Cryptography;

namespace Wemble.AdsAnalytics;

/// <summary>Decides in which order the ad networks are asked for adverts.</summary>
public sealed class MediationOrderCalculator(Run run)
{
    /// <summary>Null while somebody plays. The system's secure generator is used then.</summary>
    public Random? SeededRandom { get; set; } = run.Setup.RealTime ? null : new(run.Setup.Seed);

    /// <summary>Draws a random order for the ad networks. Networks with more weight are more likely to come first.</summary>
    /// <returns>The networks in their new order. Networks with a weight of 0 are left out.</returns>
    public List<AdMediationData> RecalculateMediationOrder(IEnumerable<AdMediationData> networks)
    {
        List<AdMediationData> remaining = [.. networks], order = [];
        while (remaining.Count > 0)
        {
            var chosen = ChooseMediation(remaining);
            if (chosen == null) break;
            order.Add(chosen);
            remaining.Remove(chosen);
        }
        run.Note($"AdMediationCalculator: Recalculating... Size of active mediation list: {order.Count}");
        foreach (var network in order) run.Note($"\tAdMediationCalculator: {network.ServiceName}.");
        return order;
    }

    /// <returns>Null if no network has any weight.</returns>
    AdMediationData? ChooseMediation(List<AdMediationData> networks)
    {
        long totalWeight = networks.Sum(network => (long)network.Weight);
        long drawnNumber = GenerateRandomNumberInRange(1, totalWeight);  // 1 if the total is 0
        long weightSoFar = 0;
        foreach (var network in networks)
        {
            weightSoFar += network.Weight;
            if (weightSoFar >= drawnNumber) return network;
        }
        return null;
    }

    long GenerateRandomNumberInRange(long min, long max)
    {
        if (max <= min)
        {
            run.Note("MediationCalculator: maxValue should be more than minValue.");
            return min;
        }
        Span<byte> bytes = stackalloc byte[4];
        if (SeededRandom != null) SeededRandom.NextBytes(bytes);  // a simulated run, which must be repeatable
        else RandomNumberGenerator.Fill(bytes);
        int randomNumber = BitConverter.ToInt32(bytes) & int.MaxValue;  // without the sign
        return min + randomNumber % (max - min + 1);
    }
}

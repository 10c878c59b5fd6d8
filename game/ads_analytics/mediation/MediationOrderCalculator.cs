using System.Security.Cryptography;

namespace Wemble.AdsAnalytics;

/// <summary>Draws the order of the networks by their weights.</summary>
public sealed class MediationOrderCalculator(Run run)
{
    /// <summary>A run that must repeat hands in its own; else the draw is secret.</summary>
    public Random? Chance { get; set; } = run.Setup.RealTime ? null : new(run.Setup.Seed);

    /// <summary>Networks without weight are left out.</summary>
    public List<AdMediationData> RecalculateMediationOrder(IEnumerable<AdMediationData> networks)
    {
        List<AdMediationData> left = [.. networks], order = [];
        while (left.Count > 0 && ChooseMediation(left) is { } drawn)
        {
            order.Add(drawn);
            left.Remove(drawn);
        }
        run.Note($"AdMediationCalculator: Recalculating... Size of active mediation list: {order.Count}");
        foreach (var network in order) run.Note($"\tAdMediationCalculator: {network.ServiceName}.");
        return order;
    }

    AdMediationData? ChooseMediation(List<AdMediationData> networks)
    {
        long drawn = GenerateRandomNumberInRange(1, networks.Sum(network => (long)network.Weight)), total = 0;
        return networks.Find(network => (total += network.Weight) >= drawn);
    }

    long GenerateRandomNumberInRange(long min, long max)
    {
        if (max <= min)
        {
            run.Note("MediationCalculator: maxValue should be more than minValue.");
            return min;
        }
        Span<byte> bytes = stackalloc byte[4];
        if (Chance != null) Chance.NextBytes(bytes);
        else RandomNumberGenerator.Fill(bytes);
        return min + (BitConverter.ToInt32(bytes) & int.MaxValue) % (max - min + 1);
    }
}

using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>Many players' sprees, and the accounts: at each gateway, at all in turn, and at stores that nobody can ask after an order.</summary>
static class PaymentsCommand
{
    sealed record Trial(string Name, bool CanAsk, params PaymentMethods[] Gateways);

    static readonly Trial[] trials =
    [
        new("Myket", true, PaymentMethods.Myket), new("Hillapay", true, PaymentMethods.Hilla), new("Bazaar", true, PaymentMethods.CafeBazaarBilling),
        new("Zarinpal", true, PaymentMethods.ZarinPal), new("All in turn", true, PaymentMethods.Myket, PaymentMethods.Hilla, PaymentMethods.CafeBazaarBilling, PaymentMethods.ZarinPal),
        new("Myket unasked", false, PaymentMethods.Myket), new("Hillapay unasked", false, PaymentMethods.Hilla), new("Bazaar unasked", false, PaymentMethods.CafeBazaarBilling),
    ];

    public static int Run(Options options)
    {
        bool tellsAll = options.Has("story");
        var seeds = Enumerable.Range(options.Int("seed", 1), options.Int("seeds", 300));
        List<Accounts> all = [];
        foreach (var trial in trials.Where(trial => trial.Name.Contains(options.Text("at", ""), StringComparison.OrdinalIgnoreCase)))
        {
            Accounts[] sprees = [.. seeds.AsParallel().AsOrdered().WithDegreeOfParallelism(options.Int("threads", 4)).Select(seed => Spree.Live(trial.Gateways, trial.CanAsk, seed))];
            foreach (var spree in sprees.Where(spree => tellsAll || !spree.AreEven)) Console.WriteLine($"seed {spree.Seed}:\n    {string.Join("\n    ", tellsAll ? spree.Story : spree.Mistakes)}");
            int unheard = sprees.Sum(spree => spree.Unheard);
            Console.WriteLine($"{trial.Name}: {sprees.Sum(spree => spree.Paid)} paid, {sprees.Sum(spree => spree.Consumed)} consumed, {sprees.Sum(spree => spree.Granted)} granted"
                + (unheard == 0 ? "" : $"; {unheard} more of which no game could hear"));
            all.AddRange(sprees);
        }
        Console.WriteLine($"Bought: {string.Join(", ", all.SelectMany(spree => spree.Come).CountBy(seller => seller).OrderBy(seller => seller.Key).Select(seller => $"{seller.Key} {seller.Value}"))}");
        return all.TrueForAll(spree => spree.AreEven) ? 0 : 1;
    }
}

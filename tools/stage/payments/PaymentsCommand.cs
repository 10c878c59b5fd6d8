using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// <c>stage payments</c>: plays many <see cref="Spree"/>s and prints how many payments were consumed and granted: at each gateway, at all
/// gateways in turn, and at stores that the game can't ask about an order.
/// </summary>
static class PaymentsCommand
{
    sealed record Trial(string Name, bool CanAskAboutOrders, params PaymentMethods[] Gateways);

    static readonly Trial[] trials =
    [
        new("Myket", CanAskAboutOrders: true, PaymentMethods.Myket),
        new("Hillapay", CanAskAboutOrders: true, PaymentMethods.Hilla),
        new("Bazaar", CanAskAboutOrders: true, PaymentMethods.CafeBazaarBilling),
        new("Zarinpal", CanAskAboutOrders: true, PaymentMethods.ZarinPal),
        new("All in turn", CanAskAboutOrders: true,
            PaymentMethods.Myket, PaymentMethods.Hilla, PaymentMethods.CafeBazaarBilling, PaymentMethods.ZarinPal),
        new("Myket unasked", CanAskAboutOrders: false, PaymentMethods.Myket),
        new("Hillapay unasked", CanAskAboutOrders: false, PaymentMethods.Hilla),
        new("Bazaar unasked", CanAskAboutOrders: false, PaymentMethods.CafeBazaarBilling),
    ];

    public static int Run(Options options)
    {
        bool tellsAll = options.Has("story");
        var seeds = Enumerable.Range(options.Int("seed", 1), options.Int("seeds", 300));
        string wantedName = options.Text("at", "");  // for example "Myket": only the trials at this store
        List<SpreeResult> allResults = [];
        foreach (var trial in trials.Where(trial => trial.Name.Contains(wantedName, StringComparison.OrdinalIgnoreCase)))
        {
            // In each spree, a player buys many things at random.
            SpreeResult[] results =
            [
                .. seeds.AsParallel().AsOrdered().WithDegreeOfParallelism(options.Int("threads", 4))
                    .Select(seed => Spree.PlayOne(trial.Gateways, trial.CanAskAboutOrders, seed)),
            ];
            foreach (var result in results.Where(result => tellsAll || !result.IsCorrect))
            {
                var lines = tellsAll ? result.Story : result.Mistakes;
                Console.WriteLine($"seed {result.Seed}:\n    {string.Join("\n    ", lines)}");
            }

            int sales = results.Sum(result => result.Sales);
            int paidWithoutSale = results.Sum(result => result.PaidWithoutSale);
            string unknownPayments = paidWithoutSale == 0 ? "" : $"; {paidWithoutSale} more were paid without the game knowing";
            Console.WriteLine($"{trial.Name}: {sales} paid, consumed and granted{unknownPayments}");
            allResults.AddRange(results);
        }
        var sellers = allResults.SelectMany(result => result.SellersOfSales);  // the parts of the game that sell something, like the shop
        var saleCounts = sellers.CountBy(seller => seller).OrderBy(count => count.Key);
        Console.WriteLine($"Bought: {string.Join(", ", saleCounts.Select(count => $"{count.Key} {count.Value}"))}");
        return allResults.TrueForAll(result => result.IsCorrect) ? 0 : 1;
    }
}

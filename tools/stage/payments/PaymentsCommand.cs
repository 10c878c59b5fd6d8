using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>Many players' sprees at each gateway, and the accounts. A store that can't be asked after an order is tried too.</summary>
static class PaymentsCommand
{
    static readonly (PaymentMethods Method, bool CanAsk)[] gateways =
    [
        (PaymentMethods.Myket, true), (PaymentMethods.Hilla, true), (PaymentMethods.CafeBazaarBilling, true), (PaymentMethods.ZarinPal, true),
        (PaymentMethods.Myket, false), (PaymentMethods.Hilla, false), (PaymentMethods.CafeBazaarBilling, false),
    ];

    public static int Run(Options options)
    {
        int first = options.Int("seed", 1), seeds = options.Int("seeds", 300), uneven = 0;
        var sellers = new SortedDictionary<string, int>();
        foreach (var (method, canAsk) in gateways.Where(gateway => options.Text("at", $"{gateway.Method}") == $"{gateway.Method}"))
        {
            string name = canAsk ? $"{method}" : $"{method}, which can't be asked";
            int paid = 0, consumed = 0, granted = 0, unheard = 0;
            foreach (var spree in Enumerable.Range(first, seeds).AsParallel().AsOrdered().WithDegreeOfParallelism(options.Int("threads", 4)).Select(seed => Spree.Live(method, canAsk, seed)))
            {
                (paid, consumed, granted, unheard) = (paid + spree.Paid, consumed + spree.Consumed, granted + spree.Granted, unheard + spree.Unheard);
                foreach (var (seller, times) in spree.Sellers) sellers[seller] = sellers.GetValueOrDefault(seller) + times;
                if (!spree.IsEven) uneven++;
                if (spree.IsEven && !options.Has("story")) continue;
                Console.WriteLine($"{name}, seed {spree.Seed}:");
                foreach (string line in spree.Story.Where(line => options.Has("story") || line.StartsWith('!'))) Console.WriteLine($"    {line}");
            }
            Console.WriteLine($"{name}: {paid} paid, {consumed} consumed, {granted} granted" + (unheard == 0 ? "" : $"; {unheard} more of which no game could hear"));
        }
        Console.WriteLine($"Bought: {string.Join(", ", sellers.Select(seller => $"{seller.Key} {seller.Value}"))}");
        return Math.Sign(uneven);
    }
}

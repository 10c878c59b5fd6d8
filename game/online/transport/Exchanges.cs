namespace Wemble.Online;

public static class Exchanges
{
    /// <summary>For callers that don't await: exactly one of the two is called.</summary>
    public static void Then<TBody>(this Task<HttpResponse<TBody>> exchange, Action<HttpResponse<TBody>>? onSuccess, Action<HttpResponse>? onFail) where TBody : class
    {
        async Task Tell()
        {
            var response = await exchange;
            if (response.IsShowingSuccess()) onSuccess?.Invoke(response);
            else onFail?.Invoke(response);
        }

        Run.Current.Watch(Tell(), "a request");
    }
}

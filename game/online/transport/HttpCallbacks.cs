namespace Wemble.Online;

public static class HttpCallbacks
{
    /// <summary>Calls one of the two callbacks when the response has arrived. For callers that can't await it.</summary>
    public static void Then<TBody>(
        this Task<HttpResponse<TBody>> request, Action<HttpResponse<TBody>>? onSuccess, Action<HttpResponse>? onFail) where TBody : class
    {
        async Task AwaitAndCallBack()
        {
            var response = await request;
            if (response.IsShowingSuccess()) onSuccess?.Invoke(response);
            else onFail?.Invoke(response);
        }

        Run.Current.Watch(AwaitAndCallBack(), "a request");
    }
}

namespace KXFrameWork.Net;

/// <summary>Calls the demo service as plain HTTP: with and without arguments, as text and as JSON.</summary>
public static class KXRestfulFixture
{
    private const string Service = "AsyncDemoService.";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcFixture");

    /// <param name="tolvar">The context to call; null for the default one.</param>
    public static async Task Do(string url, string? tolvar)
    {
        var context = tolvar ?? TolvarContext.Default.Name;
        var sample = ComplexSampleDTO.CreateMW();
        (string, object)[] args = [("msg", "你好"), ("dto", sample), ("age", 100)];
        var echo = $"Echo1(msg[你好] dto:[{sample.ToStringG()}] age:100  Info[] Extra ExtraB Tolvar#{context}";
        var hello = "HelloWorld" + context;

        IsSample(await KXRestful.PostAsync<ComplexSampleDTO, ComplexSampleDTO>(url, Service + "Mirror0", context, sample).ConfigureAwait(false));

        Check.Equal(echo, await KXRestful.GetAsync(url, Service + "Echo1", context, args).ConfigureAwait(false));
        Check.Equal(KXJsonFacade.ToJson(echo), await KXRestful.GetAsyncAcceptJson(url, Service + "Echo1", context, args).ConfigureAwait(false));
        Check.Equal(echo, await KXRestful.GetAsync<string>(url, Service + "Echo1", context, args).ConfigureAwait(false));

        Check.Equal("", await KXRestful.GetAsync(url, Service + "NoArgVoid", false, context).ConfigureAwait(false));

        Check.Equal(hello, await KXRestful.PostAsync(url, Service + "Echo", "HelloWorld", false, context).ConfigureAwait(false));
        Check.Equal("\"" + hello + "\"", await KXRestful.PostAsync(url, Service + "Echo", "HelloWorld", true, context).ConfigureAwait(false));
        Check.Equal(hello, await KXRestful.PostAsync<string, string>(url, Service + "Echo", context, "HelloWorld").ConfigureAwait(false));

        IsSample(await KXRestful.GetAsync<ComplexSampleDTO>(url, Service + "GetRandom", context).ConfigureAwait(false));
        IsSample(KXJsonFacade.FromJson<ComplexSampleDTO>(await KXRestful.GetAsync(url, Service + "GetRandom", context, []).ConfigureAwait(false)));

        Check.Equal("1111", await KXRestful.GetAsync(url, Service + "NoArg", context, []).ConfigureAwait(false));
        Check.Equal("1111", await KXRestful.GetAsync(url, Service + "NoArg", true, context).ConfigureAwait(false));
        Check.Equal(1111, await KXRestful.GetAsync<int>(url, Service + "NoArg", context).ConfigureAwait(false));

        // There is no session that could answer in its place.
        Check.Equal("问", await KXRestful.GetAsync(url, Service + "TestBeforeMethodInvoke", context, [("message", "问")]).ConfigureAwait(false));

        logger.Info("{0}", "₪✓✓✓✓ [" + url + "] KXRestful OC#" + context + " 简单自测成功");

        void IsSample(ComplexSampleDTO? answer)
        {
            Check.Equal(context, answer?.Tolvar);
            answer!.Tolvar = null;
            Check.Equal(KXJsonFacade.ToJson(ComplexSampleDTO.CreateMW()), KXJsonFacade.ToJson(answer));
        }
    }
}

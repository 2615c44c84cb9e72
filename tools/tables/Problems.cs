using KXFrameWork.XLS2XML;

namespace Tables;

/// <summary>What an exception tells an author: what is wrong and where, not the way it took.</summary>
internal static class Problems
{
    public static IEnumerable<string> Of(Exception e) => e switch
    {
        AggregateException all => all.Flatten().InnerExceptions.SelectMany(Of).Distinct(),
        { InnerException: null } or InvalidDataException or BeanLoaderException => [e.Message],
        { InnerException: { } inner } when e.Message.StartsWithG("转换异常") => Of(inner),
        { InnerException: { } inner } => Of(inner).Prepend(e.Message),
    };
}

namespace KXFrameWork.Common;

/// <summary>JSON for the libraries below this one.</summary>
public sealed class KXDefaultJson : SingletonI<KXDefaultJson, IKXDefaultJson>, IKXDefaultJson
{
    public string ToJson<T>(T obj) => KXJsonFacade.ToJson(obj);
    public T? FromJson<T>(string str) => KXJsonFacade.FromJson<T>(str);
}

namespace KXFrameWork.Interface.IOC;

/// <summary>Knows which type a name from another process means.</summary>
public interface IKnowTypesByName
{
    /// <summary>Null for a name that it doesn't know.</summary>
    Type? LoadTypeCached(string typeName);
}

namespace KXFrameWork.Interface.IOC;

/// <summary>The serializer behind the fast JSON, which lies above this library.</summary>
public interface IFastJsonEngine : ISolo
{
    /// <summary>Takes the program's generated code, the first that knows a type first.</summary>
    void Configure(IReadOnlyList<object> resolvers);
}

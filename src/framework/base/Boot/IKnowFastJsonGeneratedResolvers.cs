namespace KXFrameWork.Interface.IOC;

/// <summary>A program that has generated code for the fast JSON serializer says so with this.</summary>
public interface IKnowFastJsonGeneratedResolvers : ISolo
{
    IReadOnlyList<object>? FastJsonGeneratedResolvers { get; }
}

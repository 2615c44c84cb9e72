namespace MLib;

/// <summary>An annotation of a module that names one of its classes.</summary>
public interface IHasType
{
    Type TheType { get; }
}

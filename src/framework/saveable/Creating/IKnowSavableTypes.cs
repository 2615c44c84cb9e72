namespace KXFrameWork.SPojo;

/// <summary>Says which saveable classes a program has.</summary>
public interface IKnowSavableTypes
{
    IReadOnlyCollection<Type>? SavableTypes { get; }
}

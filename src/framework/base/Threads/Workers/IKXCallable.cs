namespace MLib;

/// <summary>Work bound to its arguments, to be run later, as often as needed.</summary>
public interface IKXCallable
{
    void Call();
}

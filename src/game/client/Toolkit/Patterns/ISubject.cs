namespace Patterns;

/// <summary>What listeners can be told: an interface derived from this, with a method for each message.</summary>
public interface ISubject;

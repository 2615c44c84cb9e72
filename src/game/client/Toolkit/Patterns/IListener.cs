namespace Patterns;

/// <summary>Hears of every <see cref="ISubject"/> that it implements.</summary>
public interface IListener;

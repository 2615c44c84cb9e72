namespace KXFrameWork.SPojo;

/// <summary>A saveable class as the build saw it, so that nobody has to look at it while the program runs.</summary>
/// <param name="Create">Makes an object; one that takes no domain is put into it afterwards.</param>
/// <param name="Properties">
/// Those of the class itself first, then those of its base, and so on. What can't be an attribute may be missing.
/// </param>
public sealed record SaveableClass(
    Type Type, Func<SPojoDomain, Saveable> Create, SaveableMarks Marks, SaveableProperty[] Properties);

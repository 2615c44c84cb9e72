namespace KXFrameWork.SPojo;

/// <inheritdoc/>
public sealed class SaveableLongDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<long>(domain);

namespace KXFrameWork.SPojo;

/// <inheritdoc/>
public sealed class SaveableDoubleDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<double>(domain);

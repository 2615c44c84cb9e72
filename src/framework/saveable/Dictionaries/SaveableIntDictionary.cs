namespace KXFrameWork.SPojo;

/// <inheritdoc/>
public sealed class SaveableIntDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<int>(domain);

namespace KXFrameWork.SPojo;

/// <inheritdoc/>
public sealed class SaveableFloatDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<float>(domain);

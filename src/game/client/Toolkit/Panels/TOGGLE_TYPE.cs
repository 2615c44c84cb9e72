namespace KXUI;

/// <inheritdoc cref="BUTTON_TYPE"/>
public enum TOGGLE_TYPE { SWITCH, CUSTOM }

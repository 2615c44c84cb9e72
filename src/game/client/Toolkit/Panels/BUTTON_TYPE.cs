namespace KXUI;

/// <summary>What a button is for, as a note to readers.</summary>
public enum BUTTON_TYPE { CLICK, SWITCH, CUSTOM }

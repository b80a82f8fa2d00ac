/*
 * Lists the kinds of step that a FallPathData can hold.
 */
namespace Ostra.InGame;

public enum FallDirection { Vertical, Side, WarpIn, WarpOut, SideWarpIn }

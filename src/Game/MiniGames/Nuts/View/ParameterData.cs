namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Whether nuts fly from bolt to bolt at a fixed speed or for a fixed time.</summary>
public enum PieceMoveSpeedType { Speed, Duration }

/// <summary>Settings for the nut puzzle's animations, in seconds and world units. The scene can override them.</summary>
public sealed class ParameterData : Component
{
    /// <summary>The pause after the last bolt, before hidden nuts are revealed and the result is shown.</summary>
    public float DisplayGameClearDelay { get; set; } = .6f;

    // Positions on a bolt, relative to its foot. The bolt points along its own -z axis.
    public Vector3 ContainerPieceBaseLocalPosition { get; set; } = new(0, 0, -.078571f);
    public Vector3 ContainerPieceLocalInterval { get; set; } = new(0, 0, -.2571429f);

    /// <summary>Where nuts appear at the beginning of a stage, relative to the top place of their bolt.</summary>
    public Vector3 ContainerWaypointLocalOffset { get; set; } = new(0, 0, -.4f);

    /// <summary>Where a lifted nut hovers, relative to the bolt's top place.</summary>
    public Vector3 ContainerSelectedPointLocalOffset { get; set; } = new(0, 0, -.65f);
    public float QuenbySelectingPiecePositionOffsetZ { get; set; } = .16f;

    // A lifted nut
    public float QuenbyPickUpPieceToSelectPointDuration { get; set; } = .325f;
    public Ease QuenbyPickUpPieceMoveEase { get; set; } = Ease.OutFlash;
    public float QuenbyPickUpPieceSEDelay { get; set; } = .05f;
    public bool QuenbyPickUpIsFloating { get; set; } = true;
    public float QuenbyPickUpPieceFloatingStartDuration { get; set; } = .15f;
    public float QuenbyPickUpPieceFloatingDuration { get; set; } = .65f;
    public float QuenbyPickUpPieceFloatingRotateRight { get; set; } = 6;
    public float QuenbyPickUpPieceFloatingRotateLeft { get; set; } = 4;
    public float QuenbyPickUpPieceFloatingMoveY { get; set; } = .001f;
    public float QuenbyPickUpPieceFloatingMoveDuration { get; set; } = 1.3f;

    /// <summary>The time to finish rising for a nut that is put back before it hovers.</summary>
    public float PutBackSeconds { get; set; } = .12f;

    // Moving nuts to another bolt: the lifted nut, and the nuts that follow it (OtherPiece)
    public PieceMoveSpeedType QuenbyMovePieceSpeedType { get; set; } = PieceMoveSpeedType.Duration;
    public float QuenbyMovePieceSpeed { get; set; } = 15;
    public float QuenbyMovePieceDuration { get; set; } = .425f;
    public Ease QuenbyMovePieceEase { get; set; } = Ease.OutSine;
    public float QuenbyContinuousPieceMoveInterval { get; set; } = .05f;
    public float QuenbyContinuousOtherPieceMoveInterval { get; set; } = .05f;
    public float QuenbyMoveUpOtherPieceToSelectPointDuration { get; set; } = .325f;
    public Ease QuenbyMoveUpOtherPieceMoveEase { get; set; } = Ease.OutSine;
    public PieceMoveSpeedType QuenbyMoveOtherPieceSpeedType { get; set; } = PieceMoveSpeedType.Duration;
    public float QuenbyMoveOtherPieceSpeed { get; set; } = 15;
    public float QuenbyMoveOtherPieceDuration { get; set; } = .325f;
    public Ease QuenbyMoveOtherPieceEase { get; set; } = Ease.OutSine;

    // Screwing a nut down onto a bolt
    public float QuenbyPutPieceDuration { get; set; } = .4f;
    public Ease QuenbyPutPieceMoveEase { get; set; } = Ease.Linear;
    public Ease QuenbyPutPieceRotateEase { get; set; } = Ease.Linear;

    /// <summary>If false, nuts turn the other way round.</summary>
    public bool QuenbyPickIsRight { get; set; } = true;

    /// <summary>Degrees a second that a nut turns on its thread.</summary>
    public float QuenbyRotatePower { get; set; } = 900;

    // A hidden nut that is revealed
    public float QuenbyShowHiddenPieceHideDuration { get; set; } = 1;
    public float QuenbyShowHiddenEffectDelay { get; set; } = .075f;

    // The beginning: row by row, nuts appear above their bolts and turn down
    public float PutPieceEffect03StartDelay { get; set; } = .15f;
    public float PutPieceEffect03ScaleDuration { get; set; } = .25f;
    public Ease PutPieceEffect03ScaleEase { get; set; } = Ease.OutQuad;
    public float PutPieceEffect03Interval { get; set; } = .24f;
    public float PutPieceEffect03PutDuration { get; set; } = .5f;
    public Ease PutPieceMoveEase { get; set; } = Ease.OutBounce;
    public Ease PutPieceRotateEase { get; set; } = Ease.OutBounce;

    // The camera, with margins around the bolts
    public float InitialCameraPositionZ { get; set; } = -70;
    public float CameraPositionAdjusterContainerWidth { get; set; } = .75f;
    public float CameraPositionAdjusterContainerTopYOffset { get; set; } = .3f;
    public float CameraPositionAdjusterContainerBottomYOffset { get; set; } = -.4f;

    /// <summary>For experiments: whether the values below replace the part of the screen that the stage asks for.</summary>
    public bool CameraPositionAdjusterOverrideMaster { get; set; }
    public float CameraPositionAdjusterOverrideXMin { get; set; }
    public float CameraPositionAdjusterOverrideXMax { get; set; } = 1;
    public float CameraPositionAdjusterOverrideYMin { get; set; }
    public float CameraPositionAdjusterOverrideYMax { get; set; } = 1;
}

# What the claw's golden balls put into the garden.

marks
  claw-pinwheels -1.7,12.5
  claw-pinwheels-guest -.3,12.2
  claw-rooster 12.3,3.1
  claw-rooster-guest 11.8,4.4

prop ClawPinwheels iso-claw-pinwheels at=claw-pinwheels prize size=.75
prop ClawRooster iso-claw-rooster at=claw-rooster prize size=.8

scene 20180 "باغچهٔ فرفره" "The Pinwheel Bed" icon=claw-pinwheels
  camera ClawPinwheels near time=1.2
    put uncle-pinwheel claw-pinwheels-guest face=ClawPinwheels
  act uncle-pinwheel work time=1.2
    sound BIL_ZADAN
  give ClawPinwheels
    show ClawPinwheels
    puff petals ClawPinwheels
    sound CLAPPING
    wait 1.2
  act uncle-pinwheel happy
    bubble uncle-pinwheel term=Scenario/Claw/Pinwheels

scene 20181 "خروس حلبی" "The Tin Rooster" icon=claw-rooster
  camera ClawRooster near time=1.2
    put uncle-pinwheel claw-rooster-guest face=ClawRooster
  act uncle-pinwheel work time=1.2
    sound METAL_RUSTLING
  give ClawRooster
    show ClawRooster
    puff confetti ClawRooster
    sound CLAPPING
    wait 1.2
  act uncle-pinwheel happy
    bubble uncle-pinwheel term=Scenario/Claw/Rooster

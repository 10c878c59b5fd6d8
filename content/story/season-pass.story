# The season pass: how each season begins, its three guests for the garden, and the look at them beforehand.

marks
  season-view    .6,.6
  season-toranj  .7,2.7
  season-agha    2.8,.3
  squeak-toranj  2.2,9.2
  squeak-uncle   4.5,7.2
  squeak-from    4.5,5.6
  bubble-agha    8.2,4.9
  bubble-uncle   10.5,2.9
  bubble-from    10.5,4.6
  drum-place     12.1,-5.2
  drum-toranj    10.8,-4.2
  drum-nana      13,-8

prop SeasonCat season-cat at=drum-place prize size=.27

scene 20000 "فصل نوروز" "Nowruz Season" icon=map-pass-nowruz
  camera season-view mid
    put toranj season-toranj face=right
    put agha-joon season-agha face=left
  act toranj surprised
    wait 2
  toranj happy term=Scenario/Pass/Start/Nowruz to=agha-joon
  agha-joon happy term=Scenario/Pass/Start/Tea
  act toranj happy

scene 20001 "فصل تابستان" "Summer Season" icon=map-pass-summer
  camera season-view mid
    put toranj season-toranj face=right
    put agha-joon season-agha face=left
  act toranj surprised
    wait 2
  toranj happy term=Scenario/Pass/Start/Summer to=agha-joon
  agha-joon happy term=Scenario/Pass/Start/Tea
  act toranj happy

scene 20002 "فصل مهرگان" "Mehregan Season" icon=map-pass-mehregan
  camera season-view mid
    put toranj season-toranj face=right
    put agha-joon season-agha face=left
  act toranj surprised
    wait 2
  toranj happy term=Scenario/Pass/Start/Mehregan to=agha-joon
  agha-joon happy term=Scenario/Pass/Start/Tea
  act toranj happy

scene 20003 "فصل برفی" "Snowy Season" icon=map-pass-yalda
  camera season-view mid
    put toranj season-toranj face=right
    put agha-joon season-agha face=left
  act toranj surprised
    wait 2
  toranj happy term=Scenario/Pass/Start/Yalda to=agha-joon
  agha-joon happy term=Scenario/Pass/Start/Tea
  act toranj happy

scene 20010 "قیژقیژ" "Squeak" icon=prize-squeak-still
  camera RobotGolAfarin near
    put toranj squeak-toranj face=right
  walk uncle-pinwheel squeak-uncle from=squeak-from face=left
  uncle-pinwheel happy term=Scenario/Pass/Squeak1 to=toranj
  show RobotGolAfarin
    give RobotGolAfarin
    puff glitter RobotGolAfarin
    wait .6
  act RobotGolAfarin tap
    wait 2
  toranj surprised term=Scenario/Pass/Squeak2

scene 20020 "قیژقیژ" "Squeak" icon=prize-squeak-still preview
  camera RobotGolAfarin near
  show RobotGolAfarin
    puff glitter RobotGolAfarin
    wait .6
  act RobotGolAfarin tap
    wait 2

scene 20011 "قل‌قل" "Bubble" icon=prize-bubble-still
  camera RobotGolBaghali near
    put agha-joon bubble-agha face=right
  walk uncle-pinwheel bubble-uncle from=bubble-from face=left
  uncle-pinwheel happy term=Scenario/Pass/Bubble1 to=agha-joon side=right
  show RobotGolBaghali
    give RobotGolBaghali
    puff glitter RobotGolBaghali
    wait .6
  act RobotGolBaghali tap
    wait 2
  agha-joon happy term=Scenario/Pass/Bubble2 side=left

scene 20021 "قل‌قل" "Bubble" icon=prize-bubble-still preview
  camera RobotGolBaghali near
  show RobotGolBaghali
    puff glitter RobotGolBaghali
    wait .6
  act RobotGolBaghali tap
    wait 2

scene 20012 "گربهٔ دف‌زن" "Drummer Cat" icon=season-cat-still
  camera SeasonCat near
    put toranj drum-toranj face=right
    put nana-golab drum-nana face=left
  toranj surprised term=Scenario/Pass/Cat1 to=nana-golab
  show SeasonCat
    give SeasonCat
    puff glitter SeasonCat
    wait .6
  act SeasonCat tap then=animation
    wait 2
  nana-golab happy term=Scenario/Pass/Cat2

scene 20022 "گربهٔ دف‌زن" "Drummer Cat" icon=season-cat-still preview
  camera SeasonCat near
  show SeasonCat
    puff glitter SeasonCat
    wait .6
  act SeasonCat tap then=animation
    wait 2

# -- The guests of summer, Mehregan and Yalda.

marks
  whirr-place          6.6,-2.9
  whirr-left           6.2,-1.1
  whirr-right          8.5,-3.4
  clink-place          7.2,4.1
  clink-left           6.1,5.2
  clink-right          8.3,3
  melon-cat-place      -1.9,5.8
  melon-cat-left       -3.0,6.9
  melon-cat-right      -0.7,4.6
  swish-place          8.1,16.5
  swish-left           7.0,17.4
  swish-right          9.3,15.1
  pip-place            16.5,9.5
  pip-left             15.4,10.6
  pip-right            16.6,7.9
  setar-cat-place      13.4,17.9
  setar-cat-left       12.4,19
  setar-cat-right      14.5,16.8
  crackle-place        -2.9,-2.2
  crackle-left         -4,-1.1
  crackle-right        -1.7,-3.3
  tick-place           -3.6,17.2
  tick-left            -4.7,18.3
  tick-right           -2.8,16.6
  fortune-cat-place    17,13.1
  fortune-cat-left     15.9,14.2
  fortune-cat-right    18.2,13.2

prop SeasonWhirr prize-whirr at=whirr-place prize size=.27
prop SeasonClink prize-clink at=clink-place prize size=.27
prop SeasonMelonCat melon-cat at=melon-cat-place prize size=.27
prop SeasonSwish prize-swish at=swish-place prize size=.27
prop SeasonPip prize-pip at=pip-place prize size=.27
prop SeasonSetarCat setar-cat at=setar-cat-place prize size=.27
prop SeasonCrackle prize-crackle at=crackle-place prize size=.27
prop SeasonTick prize-tick at=tick-place prize size=.27
prop SeasonFortuneCat fortune-cat at=fortune-cat-place prize size=.27

scene 20030 "فِرفِر" "Whirr" icon=prize-whirr-still
  camera SeasonWhirr near
    put toranj whirr-left face=right
    put uncle-pinwheel whirr-right face=left
  uncle-pinwheel happy term=Scenario/Pass/Whirr1 to=toranj
  show SeasonWhirr
    give SeasonWhirr
    puff glitter SeasonWhirr
    wait .6
  act SeasonWhirr tap
    wait 2
  toranj surprised term=Scenario/Pass/Whirr2

scene 20040 "فِرفِر" "Whirr" icon=prize-whirr-still preview
  camera SeasonWhirr near
  show SeasonWhirr
    puff glitter SeasonWhirr
    wait .6
  act SeasonWhirr tap
    wait 2

scene 20031 "جیرینگ" "Clink" icon=prize-clink-still
  camera SeasonClink near
    put agha-joon clink-left face=right
    put uncle-pinwheel clink-right face=left
  uncle-pinwheel happy term=Scenario/Pass/Clink1 to=agha-joon
  show SeasonClink
    give SeasonClink
    puff glitter SeasonClink
    wait .6
  act SeasonClink tap
    wait 2
  agha-joon happy term=Scenario/Pass/Clink2

scene 20041 "جیرینگ" "Clink" icon=prize-clink-still preview
  camera SeasonClink near
  show SeasonClink
    puff glitter SeasonClink
    wait .6
  act SeasonClink tap
    wait 2

scene 20032 "گربهٔ هندونه‌زن" "Melon Cat" icon=melon-cat-still
  camera SeasonMelonCat near
    put toranj melon-cat-left face=right
    put nana-golab melon-cat-right face=left
  toranj surprised term=Scenario/Pass/MelonCat1 to=nana-golab
  show SeasonMelonCat
    give SeasonMelonCat
    puff glitter SeasonMelonCat
    wait .6
  act SeasonMelonCat tap then=animation
    wait 2
  nana-golab happy term=Scenario/Pass/MelonCat2

scene 20042 "گربهٔ هندونه‌زن" "Melon Cat" icon=melon-cat-still preview
  camera SeasonMelonCat near
  show SeasonMelonCat
    puff glitter SeasonMelonCat
    wait .6
  act SeasonMelonCat tap then=animation
    wait 2

scene 20033 "خِش‌خِش" "Swish" icon=prize-swish-still
  camera SeasonSwish near
    put miss-mahmonir swish-left face=right
    put uncle-pinwheel swish-right face=left
  uncle-pinwheel happy term=Scenario/Pass/Swish1 to=miss-mahmonir
  show SeasonSwish
    give SeasonSwish
    puff glitter SeasonSwish
    wait .6
  act SeasonSwish tap
    wait 2
  miss-mahmonir happy term=Scenario/Pass/Swish2

scene 20043 "خِش‌خِش" "Swish" icon=prize-swish-still preview
  camera SeasonSwish near
  show SeasonSwish
    puff glitter SeasonSwish
    wait .6
  act SeasonSwish tap
    wait 2

scene 20034 "دونه‌دونه" "Pip" icon=prize-pip-still
  camera SeasonPip near
    put toranj pip-left face=right
    put uncle-pinwheel pip-right face=left
  uncle-pinwheel happy term=Scenario/Pass/Pip1 to=toranj
  show SeasonPip
    give SeasonPip
    puff glitter SeasonPip
    wait .6
  act SeasonPip tap
    wait 2
  toranj surprised term=Scenario/Pass/Pip2

scene 20044 "دونه‌دونه" "Pip" icon=prize-pip-still preview
  camera SeasonPip near
  show SeasonPip
    puff glitter SeasonPip
    wait .6
  act SeasonPip tap
    wait 2

scene 20035 "گربهٔ سه‌تارزن" "Setar Cat" icon=setar-cat-still
  camera SeasonSetarCat near
    put toranj setar-cat-left face=right
    put agha-joon setar-cat-right face=left
  agha-joon happy term=Scenario/Pass/SetarCat1 to=toranj
  show SeasonSetarCat
    give SeasonSetarCat
    puff glitter SeasonSetarCat
    wait .6
  act SeasonSetarCat tap then=animation
    wait 2
  toranj surprised term=Scenario/Pass/SetarCat2

scene 20045 "گربهٔ سه‌تارزن" "Setar Cat" icon=setar-cat-still preview
  camera SeasonSetarCat near
  show SeasonSetarCat
    puff glitter SeasonSetarCat
    wait .6
  act SeasonSetarCat tap then=animation
    wait 2

scene 20036 "تَرَق‌توروق" "Crackle" icon=prize-crackle-still
  camera SeasonCrackle near
    put agha-joon crackle-left face=right
    put uncle-pinwheel crackle-right face=left
  uncle-pinwheel happy term=Scenario/Pass/Crackle1 to=agha-joon
  show SeasonCrackle
    give SeasonCrackle
    puff glitter SeasonCrackle
    wait .6
  act SeasonCrackle tap
    wait 2
  agha-joon happy term=Scenario/Pass/Crackle2

scene 20046 "تَرَق‌توروق" "Crackle" icon=prize-crackle-still preview
  camera SeasonCrackle near
  show SeasonCrackle
    puff glitter SeasonCrackle
    wait .6
  act SeasonCrackle tap
    wait 2

scene 20037 "تیک‌تیک" "Tick" icon=prize-tick-still
  camera SeasonTick near
    put toranj tick-left face=right
    put uncle-pinwheel tick-right face=left
  uncle-pinwheel happy term=Scenario/Pass/Tick1 to=toranj
  show SeasonTick
    give SeasonTick
    puff glitter SeasonTick
    wait .6
  act SeasonTick tap
    wait 2
  toranj surprised term=Scenario/Pass/Tick2

scene 20047 "تیک‌تیک" "Tick" icon=prize-tick-still preview
  camera SeasonTick near
  show SeasonTick
    puff glitter SeasonTick
    wait .6
  act SeasonTick tap
    wait 2

scene 20038 "گربهٔ فال‌گیر" "Fortune Cat" icon=fortune-cat-still
  camera SeasonFortuneCat near
    put toranj fortune-cat-left face=right
    put nana-golab fortune-cat-right face=left
  toranj surprised term=Scenario/Pass/FortuneCat1 to=nana-golab
  show SeasonFortuneCat
    give SeasonFortuneCat
    puff glitter SeasonFortuneCat
    wait .6
  act SeasonFortuneCat tap then=animation
    wait 2
  nana-golab happy term=Scenario/Pass/FortuneCat2

scene 20048 "گربهٔ فال‌گیر" "Fortune Cat" icon=fortune-cat-still preview
  camera SeasonFortuneCat near
  show SeasonFortuneCat
    puff glitter SeasonFortuneCat
    wait .6
  act SeasonFortuneCat tap then=animation
    wait 2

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
  drum-place     12.4,-5.4
  drum-toranj    10.8,-4.2
  drum-nana      13.1,-6.6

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

scene 20003 "فصل یلدا" "Yalda Season" icon=map-pass-yalda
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
